import { Component, inject } from '@angular/core';
import { IonApp } from '@ionic/angular';
import { C } from '@api/config';
import { CfLoading } from '@widgets/loading/loading.components';
import { Address, PageStackOutlet } from './navigation';
import { tabIndexPage } from './pages';

/** The one top-level component: it holds the frame that all pages live in. */
@Component({
  selector: 'app-root',
  imports: [CfLoading, IonApp, PageStackOutlet],
  template: `
    <ion-app>
      <page-stack />
      <cf-loading />
    </ion-app>
  `,
})
export class AppComponent {
  constructor() {
    const address = inject(Address);
    void C.$ready.then(async () => {
      const routes = C.workshop ? (await import('../workshop/routes')).workshopRoutes : [];
      await address.start(routes, { page: tabIndexPage });
    });
  }
}
