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
  await stylesheet();
}

/** Nobody could use the app without it. Where it can't be had, the opening picture offers to load the page anew. */
async function stylesheet(): Promise<void> {
  // The build has it come beside the scripts, as if for print.
  const awaited = document.querySelector('link[media=print]');
  if (awaited) await new Promise((resolve) => awaited.addEventListener('load', resolve));
}
