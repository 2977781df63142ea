import { Injectable, Injector, inject } from '@angular/core';
import { type AnyPageHandle, Navigation } from '@app/navigation';
import { PagesMapService } from '../pages';
import { ConfigService } from './config.service';
import { type CarHostConfig } from './host-config';

/** The host app opens the car pages with these methods, and gets no result from the pages. */
@Injectable({ providedIn: 'root' })
export class BusinessCarService {
  private readonly navigation = inject(Navigation);
  private readonly pages = inject(PagesMapService);
  private readonly host = inject(ConfigService);
  private readonly injector = inject(Injector);

  /** Sets the functions of the host app that the car pages and the pay client call. */
  async config(host: CarHostConfig): Promise<void> {
    this.host.configure(host);
    // Imported only here, because the personal centre loads this file, which should stay small.
    const { ChengfanPayService } = await import('../../pay/client/chengfan-pay.service');
    void this.injector.get(ChengfanPayService).config({
      getToken: () => host.getToken(),
      getBaseData: () => host.getBaseData(),
      getImgSourceUrl: () => this.getImgSourceUrl(),
    });
  }

  /** Opens the page for calling a car, or returns to it if it is already open. */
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

  /** The pay client asks for a picture folder, but shows no pictures here. */
  async getImgSourceUrl(): Promise<string> {
    return '';
  }
}
