import { Injectable } from '@angular/core';

interface TokenConfig {
  /** Resolves with the base address of the token service. */
  getBaseData(): Promise<{ api: string }>;
}

/** Learns from the host where the token service is. */
@Injectable({ providedIn: 'root' })
export class TokenConfigService {
  _config: TokenConfig = {
    getBaseData: () => Promise.reject(new Error('not implements function getBaseData')),
  };

  async configure({ getBaseData }: TokenConfig): Promise<void> {
    this._config = { getBaseData };
  }
}
