import { inject } from '@angular/core';
import { Navigation, PagePlace } from '@app/navigation';
import { tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';

/**
 * A back button that leads to the tabs, for pages that a link or a messaging app may open without any page below.
 * Create this object where `inject` works:
 *
 *     <ion-header heading="…" [ownBack]="home.isNeeded" backText="首页" (back)="home.go()" />
 */
export class WayHome {
  private readonly place = inject(PagePlace);
  private readonly navigation = inject(Navigation);

  get isNeeded(): boolean {
    const { stack, index, below } = this.place;
    return stack === this.navigation.rootStack && (index === 0 || below?.handle === loginPage);
  }

  go(): void {
    void this.navigation.rootStack.setRoot(tabIndexPage);
  }
}
