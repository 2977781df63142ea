import { Injectable } from '@angular/core';

interface TokenConfig {
  /** The base address of the token service. */
  getBaseData(): Promise<{ api: string }>;
  /** Signs in to the token service again if necessary. Never rejects. */
  getToken?(): Promise<{ token: string } | null | undefined>;
}

/** Callbacks of the host app. */
@Injectable({ providedIn: 'root' })
export class TokenConfigService {
  _config: TokenConfig = {
    getBaseData: () => Promise.reject(new Error('not implements function getBaseData')),
  };

  async configure({ getBaseData, getToken }: TokenConfig): Promise<void> {
    this._config = { getBaseData, getToken };
  }
}
