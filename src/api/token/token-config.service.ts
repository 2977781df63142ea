import { Injectable } from '@angular/core';

interface TokenConfig {
  /** Resolves with the base address of the token service. */
  getBaseData(): Promise<{ api: string }>;
  /** The user's token, by a new login to the service if need be. Never fails. */
  getToken?(): Promise<{ token: string } | null | undefined>;
}

/** Learns from the host where the token service is, and how to get a token there. */
@Injectable({ providedIn: 'root' })
export class TokenConfigService {
  _config: TokenConfig = {
    getBaseData: () => Promise.reject(new Error('not implements function getBaseData')),
  };

  async configure({ getBaseData, getToken }: TokenConfig): Promise<void> {
    this._config = { getBaseData, getToken };
  }
}
