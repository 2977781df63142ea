/*
 * Declares the requests of the server's module `coin`; `getCoinTradeRecords` needs the id that
 * `getCoinAccountByAccountId` returns, not the login account's id.
 */
import { type CoinChange } from './coin-change';

interface CoinApi {
  getCoinAccountByAccountId(params: { accountId: string }): Promise<{ id: string }>;
  getCoinTradeRecords(params: {
    id: string;
    index: number;
    size: number;
    converted: boolean;
  }): Promise<{ list: CoinChange[] }>;
}

declare module '@api/rpc/client' {
  interface RemoteModules {
    coin: CoinApi;
  }
}
