import { Injectable, inject } from '@angular/core';
import { PackageClient } from '@shared/package-client';
import { type BaseData } from '@shared/server-client';
import { ConfigService } from '../config.service';
import { HttpConfigService } from './http-config.service';

/** The booking service has two projects: "meringue" for seat classes and hotel filters, "tmc" for everything else. */
type BookingProject = 'meringue' | 'tmc';

/** The HTTP client for the booking service. */
@Injectable({ providedIn: 'root' })
export class CFHttpService extends PackageClient<BookingProject> {
  /** The address of the picture folder. Empty until `getImgBaseUrl` has loaded it. */
  imgSourceUrl = '';

  private readonly config = inject(ConfigService);
  private readonly settings = inject(HttpConfigService);

  /** Requests to both projects can run at the same time, so the address and headers aren't stored in fields. */
  async getBaseData(project?: BookingProject): Promise<BaseData> {
    const { api } = await this.config.getBaseData();
    const headers = await this.settings.renew(() => this.config.getNewToken());
    return { api: api + (project === 'meringue' ? '/chengfan-meringue' : '/chengfan-tmc'), headers };
  }

  /** The picture folder, without a slash at the end. Templates use `<img picture="…">` instead. */
  async getImgBaseUrl(): Promise<string> {
    await this.getBaseData();
    return (this.imgSourceUrl ||= await this.config.getImgSourceUrl());
  }
}
