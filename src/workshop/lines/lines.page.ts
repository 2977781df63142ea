import { Component, Injector, inject, runInInjectionContext } from '@angular/core';
import { PageStack, Tap } from '@app/navigation';
import { HostConnection } from '@app/packages/entry-services';
import { RegisterBookingService } from '@app/packages/register-booking.service';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type Line } from '../line';
import { features } from './features';

/**
 * Lets developers open the pages to which no link in the app leads. These pages need the whole app, so this list isn't
 * in the gallery.
 */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="没有入口的页面" />
    <ion-content>
      @for (feature of features; track feature.title) {
        <h2 class="cf-section">{{ feature.title }}</h2>
        <section class="cf-card">
          @for (line of feature.lines; track line) {
            <button type="button" class="cf-row" (click)="open(line, $event)">
              <span class="main"
                >{{ line.title }}<small>{{ line.page.name }}</small></span
              >
              <span class="end">{{ line.mobile ?? '13800000001' }}</span>
              <i class="icon-drop-right"></i>
            </button>
          }
        </section>
      }
    </ion-content>
  `,
})
export class LinesPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly injector = inject(Injector);
  private readonly booking = inject(RegisterBookingService);
  private readonly bookingHost = inject(HostConnection);
  private readonly opening = new Tap();

  protected readonly features = features.filter(({ lines }) => lines.length);

  protected open(line: Line, tap: Event): void {
    void this.opening.run(async () => {
      // Usually, the service that opens the booking package makes these preparations. This page opens the package's
      // pages directly.
      await this.booking.registerConfig();
      await this.bookingHost.ready();
      const params = await runInInjectionContext(this.injector, () => line.params?.());
      if (!(await this.show(line, params, tap))) throw new Error('页面拒绝进入');
      // The page's title may not be loaded yet, so tests check this attribute instead.
      document.body.dataset['line'] = line.title;
    });
  }

  private show({ page, as, modal }: Line, params: unknown, tap: Event): Promise<boolean> {
    if (as === 'modal') return this.overlays.modal(page, params, modal).opened;
    if (as === 'popover') return this.overlays.popover(page, params, tap).opened;
    return this.stack.push(page, params);
  }
}
