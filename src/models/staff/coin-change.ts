export interface CoinChange {
  id: string;
  /** A value of `tradeType` in `api/model/enums.ts`. */
  tradeType: number;
  amount: number | string;
  remark?: string | null;
  created_at: Date | string;
}
