import { Component, DestroyRef, inject } from '@angular/core';
import { isSignedIn } from '@api/signature';
import { tabIndexPage } from '@pages/home/pages';
import { Navigation, PageStackOutlet } from '../navigation';
import { PageBase } from '../services/page-base';
import { openFirstPage } from './first-page';
import { NeedAuthComponent } from './need-auth.component';

/**
 * The component around all pages for visitors, who want to sign in, register, accept an invitation or activate an
 * account. After a login, contains the component for signed-in users, too.
 */
@Component({
  selector: 'not-auth',
  imports: [NeedAuthComponent, PageStackOutlet],
  template: `
    <page-stack [swipeBack]="false" />
    @if (isInside) {
      <need-auth />
    }
  `,
})
export class NotAuthComponent {
  protected isInside = false;

  constructor() {
    const stop = inject(Navigation).onWillEnter(({ handle, instance }) => {
      const needsLogin = handle === tabIndexPage || instance instanceof PageBase;
      this.isInside ||= needsLogin && isSignedIn();
    });
    inject(DestroyRef).onDestroy(stop);
    void openFirstPage();
  }
}
