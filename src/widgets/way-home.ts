import { inject } from '@angular/core';
import { Navigation, PagePlace } from '@app/navigation';
import { tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';

/**
 * The way to the tabs for a page that a link or a messaging client opens without them. Make it where `inject` works:
 *
 *     <ion-header heading="…" [ownBack]="home.isNeeded" backText="首页" (back)="home.go()" />
 */
export class WayHome {
  private readonly place = inject(PagePlace);
  private readonly navigation = inject(Navigation);

  /** Going back would lead nowhere, or to a login that is done. */
  get isNeeded(): boolean {
    const { stack, index, below } = this.place;
    return stack === this.navigation.rootStack && (index === 0 || below?.handle === loginPage);
  }

  go(): void {
    void this.navigation.rootStack.setRoot(tabIndexPage);
  }
}
