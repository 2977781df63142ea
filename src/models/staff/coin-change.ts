export interface CoinChange {
  id: string;
  /** One of the numbers in `tradeType`. */
  tradeType: number;
  amount: number | string;
  remark?: string | null;
  created_at: Date | string;
}
