import { Component } from '@angular/core';
import { IonApp } from '@ionic/angular';
import { C } from '@api/config';
import { CfLoading } from '@widgets/loading/loading.components';
import { type AnyPageHandle, PageStackOutlet } from './navigation';
import { tabIndexPage } from './pages';

/** The one top-level component: it holds the frame that all pages live in. */
@Component({
  selector: 'app-root',
  imports: [CfLoading, IonApp, PageStackOutlet],
  template: `
    <ion-app>
      @if (rootPage) {
        <page-stack [root]="rootPage" />
      }
      <cf-loading />
    </ion-app>
  `,
})
export class AppComponent {
  protected rootPage?: AnyPageHandle;

  constructor() {
    void C.$ready.then(async () => {
      const workshop = C.workshop && /^#\/workshop(?:\/(\w+))?$/.exec(location.hash);
      this.rootPage = workshop ? (await import('../workshop/gallery/exhibits')).exhibit(workshop[1]) : tabIndexPage;
    });
  }
}
