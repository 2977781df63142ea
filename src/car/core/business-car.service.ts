import { Injectable, Injector, inject } from '@angular/core';
import { type AnyPageHandle, Navigation } from '@app/navigation';
import { PagesMapService } from '../pages';
import { ConfigService } from './config.service';
import { type CarHostConfig } from './host-config';

/** The door to the package: it opens pages where the user is, and tells the opener nothing of what happens there. */
@Injectable({ providedIn: 'root' })
export class BusinessCarService {
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(PagesMapService);
  private readonly host = inject(ConfigService);
  private readonly injector = inject(Injector);

  /** Takes the host's callbacks, in place of those before, and passes on those that payment needs. */
  async config(host: CarHostConfig): Promise<void> {
    this.host.configure(host);
    // The personal centre holds this service, and should not have to fetch the pay client for that.
    const { ChengfanPayService } = await import('../../pay/client/chengfan-pay.service');
    void this.injector.get(ChengfanPayService).config({
      getToken: () => host.getToken(),
      getBaseData: () => host.getBaseData(),
      getImgSourceUrl: () => this.getImgSourceUrl(),
    });
  }

  /** Where a car is called. Who comes from there, after a call that has ended, goes back to it. */
  async mapHome(): Promise<void> {
    const home = this.pages.getComponentByName('home-map');
    const { activeStack } = this.navigation;
    if (activeStack.pages.some(({ handle }) => handle === home)) void activeStack.popTo(home);
    else void this.gotoPage(home);
  }

  async carOrderList(): Promise<void> {
    void this.gotoPage(this.pages.getComponentByName('order-list'));
  }

  gotoPage(page: AnyPageHandle): Promise<boolean> {
    return this.navigation.activeStack.push(page);
  }

  /** For the pay client, which needs no folder of pictures from here. */
  async getImgSourceUrl(): Promise<string> {
    return '';
  }
}
