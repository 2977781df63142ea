/*
 * Tells the token service where the server is and how to get the user's token. Both functions read
 * their value when called, so a later change of address takes effect without registering again.
 */
import { Injectable, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { TokenConfigService } from '@api/token/token-config.service';
import { CommonDataService } from '@app/services/common-data.service';

@Injectable({ providedIn: 'root' })
export class RegisterTokenService {
  private readonly servers = inject(ApiInitService);
  private readonly config = inject(TokenConfigService);
  private readonly user = inject(CommonDataService);

  registerConfig(): Promise<void> {
    return this.config.configure({
      getBaseData: async () => ({ api: this.servers.APIHostNew }),
      getToken: () => this.user.getToken(),
    });
  }
}
