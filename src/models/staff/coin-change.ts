/** One change of a coin account. */
export interface CoinChange {
  id: string;
  /** One of `tradeType`. */
  tradeType: number;
  amount: number | string;
  remark?: string | null;
  created_at: Date | string;
}
