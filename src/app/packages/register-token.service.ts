import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { TokenConfigService } from '@api/token/token-config.service';

/** Tells the token service's client where that service is. */
@Injectable({ providedIn: 'root' })
export class RegisterTokenService {
  private readonly servers = inject(ApiInitService);
  private readonly config = inject(TokenConfigService);

  registerConfig(): Promise<void> {
    return this.config.configure({ getBaseData: async () => ({ api: this.servers.APIHostNew }) });
  }
}
