import { Injectable, Injector, inject } from '@angular/core';
import { type AnyPageHandle, Navigation } from '@app/navigation';
import { PagesMapService } from '../pages';
import { ConfigService } from './config.service';
import { type CarHostConfig } from './host-config';

/** The host app's access to the car package. Its methods open pages, and don't report what the user does there. */
@Injectable({ providedIn: 'root' })
export class BusinessCarService {
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(PagesMapService);
  private readonly host = inject(ConfigService);
  private readonly injector = inject(Injector);

  /** Takes the host app's callbacks in place of the old ones, and gives the pay client those that it needs. */
  async config(host: CarHostConfig): Promise<void> {
    this.host.configure(host);
    // The personal centre uses this service, so the pay client must not be part of the same download.
    const { ChengfanPayService } = await import('../../pay/client/chengfan-pay.service');
    void this.injector.get(ChengfanPayService).config({
      getToken: () => host.getToken(),
      getBaseData: () => host.getBaseData(),
      getImgSourceUrl: () => this.getImgSourceUrl(),
    });
  }

  /** Opens the page for calling a car. If it is already open below, the user returns to it. */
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

  /** The pay client asks for this folder, but needs no pictures. */
  async getImgSourceUrl(): Promise<string> {
    return '';
  }
}
