import { Injectable } from '@angular/core';

interface TokenConfig {
  /** Resolves with the base address of the token service. */
  getBaseData(): Promise<{ api: string }>;
  /** The user's token. Signs in to the service again if necessary. Never rejects. */
  getToken?(): Promise<{ token: string } | null | undefined>;
}

/** Callbacks of the host app: the address of the token service, and how to get a token. */
@Injectable({ providedIn: 'root' })
export class TokenConfigService {
  _config: TokenConfig = {
    getBaseData: () => Promise.reject(new Error('not implements function getBaseData')),
  };

  async configure({ getBaseData, getToken }: TokenConfig): Promise<void> {
    this._config = { getBaseData, getToken };
  }
}
