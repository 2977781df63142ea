import { inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { CacheFactory } from '@api/model';
import { ModelsService } from '@models/models.service';
import { StorageService } from '@api/storage.service';
import { settings } from '@settings';
import { AliyunLogger } from '@shared/remote-log';
import { loginPage, newHomeIndexPage, tabIndexPage } from './pages';

/** The pages that the user is going to see arrive while the servers are being asked. */
function preloadFirstPages(storage: StorageService): void {
  const pages = [tabIndexPage, newHomeIndexPage, ...(storage.local.get('auth_data') ? [] : [loginPage])];
  // Whoever opens a page that could not be loaded asks for it again.
  for (const page of pages) page.load().catch(() => {});
}

/** What must have happened before the first screen is made. */
export function startUp(): Promise<void> {
  const { endpoint, project, logStore } = settings.remoteLog;
  inject(AliyunLogger).init(endpoint, project, logStore);
  // Entities reach their stores only once this service has bound them.
  inject(ModelsService);
  preloadFirstPages(inject(StorageService));
  return inject(ApiInitService).initAPI(inject(CacheFactory));
}
