import { inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { CacheFactory } from '@api/model';
import { ModelsService } from '@models/models.service';
import { settings } from '@settings';
import { AliyunLogger } from '@shared/remote-log';

/** What must have happened before the first screen is made. */
export function startUp(): Promise<void> {
  const { endpoint, project, logStore } = settings.remoteLog;
  inject(AliyunLogger).init(endpoint, project, logStore);
  // Entities reach their stores only once this service has bound them.
  inject(ModelsService);
  return inject(ApiInitService).initAPI(inject(CacheFactory));
}
