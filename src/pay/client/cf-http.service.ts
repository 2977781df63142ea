/*
 * Gives the pay client its base address and leaves the requests themselves to `PackageClient`.
 */
import { Injectable, inject } from '@angular/core';
import { PackageClient, addressIn } from '@shared/package-client';
import { developersPayAddress } from '@shared/pay-address';
import { type BaseData } from '@shared/server-client';
import { ConfigService } from './config.service';

/** The HTTP client for the pay service. */
@Injectable({ providedIn: 'root' })
export class CfHttpService extends PackageClient {
  private readonly config = inject(ConfigService);

  async getBaseData(): Promise<BaseData> {
    // The host is asked only if there is no developer's address, and again on each call, so
    // nothing is cached here.
    return { api: developersPayAddress() ?? addressIn(await this.config.getBaseData()) };
  }
}
