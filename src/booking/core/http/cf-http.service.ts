import { Injectable, inject } from '@angular/core';
import { PackageClient } from '@shared/package-client';
import { type BaseData } from '@shared/server-client';
import { ConfigService } from '../config.service';
import { HttpConfigService } from './http-config.service';

/** The booking service has two projects: "meringue" keeps seat classes and hotel filters, the other one all the rest. */
type BookingProject = 'meringue' | 'tmc';

/** The way to the booking service. */
@Injectable({ providedIn: 'root' })
export class CFHttpService extends PackageClient<BookingProject> {
  /** Empty until `getImgBaseUrl` has found it. */
  imgSourceUrl = '';

  private readonly config = inject(ConfigService);
  private readonly settings = inject(HttpConfigService);

  /** Not kept here: requests to both projects overlap. */
  async getBaseData(project?: BookingProject): Promise<BaseData> {
    const { api } = await this.config.getBaseData();
    const headers = await this.settings.renew(() => this.config.getNewToken());
    return { api: api + (project === 'meringue' ? '/chengfan-meringue' : '/chengfan-tmc'), headers };
  }

  /** The folder of the package's pictures, without a slash at its end. Templates use `<img picture="…">`. */
  async getImgBaseUrl(): Promise<string> {
    await this.getBaseData();
    return (this.imgSourceUrl ||= await this.config.getImgSourceUrl());
  }
}
