import { Injector, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { CacheFactory } from '@api/model';
import { settings } from '@settings';
import { AliyunLogger } from '@shared/remote-log';

/** Prepares everything that the first page needs. */
export async function startUp(): Promise<void> {
  const { endpoint, project, logStore } = settings.remoteLog;
  inject(AliyunLogger).init(endpoint, project, logStore);
  const injector = inject(Injector);
  // `models.service` loads while the app is waiting for the servers.
  const records = import('@models/models.service');
  await inject(ApiInitService).initAPI(inject(CacheFactory));
  // Model objects can't load or save anything before `ModelsService` exists.
  injector.get((await records).ModelsService);
  await stylesheet();
}

/**
 * Waits for the stylesheet, because the app can't be used without it. If it doesn't load, the splash screen offers to
 * reload the app.
 */
async function stylesheet(): Promise<void> {
  // The build marks the stylesheet with `media=print` until it has loaded, so it doesn't delay the scripts.
  const awaited = document.querySelector('link[media=print]');
  if (awaited) await new Promise((resolve) => awaited.addEventListener('load', resolve));
}
