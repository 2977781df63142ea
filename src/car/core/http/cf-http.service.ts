import { Injectable, inject } from '@angular/core';
import { PackageClient, addressIn } from '@shared/package-client';
import { type BaseData } from '@shared/server-client';
import { ConfigService } from '../config.service';

@Injectable({ providedIn: 'root' })
export class CFHttpService extends PackageClient {
  /** The path of the car service on the servers. */
  readonly projectName = '/chengfan-tmc/car';
  private readonly config = inject(ConfigService);

  async getBaseData(): Promise<BaseData> {
    const base = await this.config.getBaseData();
    await this.config.getToken();
    return { api: addressIn(base) + this.projectName };
  }
}
