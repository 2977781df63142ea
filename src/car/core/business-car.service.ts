import { Injectable, inject } from '@angular/core';
import { type AnyPageHandle, Navigation } from '@app/navigation';
import { carPages } from '../pages';

/** The door to the package: it opens pages where the user is. */
@Injectable({ providedIn: 'root' })
export class BusinessCarService {
  private readonly navigation = inject(Navigation);

  /** Where a car is called. */
  async mapHome(): Promise<void> {
    void this.gotoPage(carPages.get('home-map'));
  }

  async carOrderList(): Promise<void> {
    void this.gotoPage(carPages.get('order-list'));
  }

  gotoPage(page: AnyPageHandle): Promise<boolean> {
    return this.navigation.activeStack.push(page);
  }
}
