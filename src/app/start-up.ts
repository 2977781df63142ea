import { Injector, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { CacheFactory } from '@api/model';
import { settings } from '@settings';
import { AliyunLogger } from '@shared/remote-log';

/** What must have happened before the first screen is made. */
export async function startUp(): Promise<void> {
  const { endpoint, project, logStore } = settings.remoteLog;
  inject(AliyunLogger).init(endpoint, project, logStore);
  const injector = inject(Injector);
  // This file comes while the servers are being looked for.
  const records = import('@models/models.service');
  await inject(ApiInitService).initAPI(inject(CacheFactory));
  // Entities reach their stores only once this service has bound them.
  injector.get((await records).ModelsService);
}
