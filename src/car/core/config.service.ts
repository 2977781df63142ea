/*
 * Gives the car pages one place to call the host app. Each callback is wrapped in a function that
 * waits for the host connection before it passes the call on. The wrappers are created with the
 * service, before any host is known, and find the callbacks that `configure` stores later.
 * `configure` also loads the picture folder into `imgUrl`.
 */
import { Injectable, inject } from '@angular/core';
import { HostHooks } from '@shared/host-hooks';
import { type CarHostConfig } from './host-config';
import { HostConnection } from './host-connection';

/** Each method calls the host app's callback of the same name, and rejects if this callback is undefined. */
@Injectable({ providedIn: 'root' })
export class ConfigService extends HostHooks<CarHostConfig> implements CarHostConfig {
  private readonly connection = inject(HostConnection);

  /** The address of the host app's picture folder. */
  imgUrl = '';

  readonly getToken = this.connected('getToken');
  readonly getBaseData = this.connected('getBaseData');
  readonly getImgSourceUrl = this.connected('getImgSourceUrl');
  readonly getDeviceId = this.connected('getDeviceId');

  readonly getCityInfo = this.connected('getCityInfo');
  readonly getHotCityList = this.connected('getHotCityList');
  readonly searchCityByKeyword = this.connected('searchCityByKeyword');
  readonly getCitiesByLetter = this.connected('getCitiesByLetter');

  readonly getUserInfo = this.connected('getUserInfo');
  readonly getCurrentUserInfo = this.connected('getCurrentUserInfo');
  readonly getRule = this.connected('getRule');

  readonly gotoLogin = this.connected('gotoLogin');
  readonly goHome = this.connected('goHome');
  readonly callAgain = this.connected('callAgain');

  override configure(host: Partial<CarHostConfig>): void {
    // Has to come first, because the next call already uses the callbacks stored here.
    super.configure(host);
    // Nobody waits for the folder, so `imgUrl` keeps its former value until it arrives. A failure
    // is only logged and doesn't stop the configuration.
    this.getImgSourceUrl().then(
      (folder) => (this.imgUrl = folder),
      (error) => console.error('getImgError', error),
    );
  }

  private connected<Name extends keyof CarHostConfig>(name: Name): CarHostConfig[Name] {
    const callback = this.hook(name) as (...args: unknown[]) => Promise<unknown>;
    // As the wrapper is async, an error thrown directly by the callback also reaches the caller as
    // a rejection. If the connection fails, the callback isn't called.
    return (async (...args: unknown[]) => {
      await this.connection.ready();
      return callback(...args);
    }) as CarHostConfig[Name];
  }
}
