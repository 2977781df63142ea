import { Component, inject } from '@angular/core';
import { type PageHooks, PageStack, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type BookingKind, allKinds, bookingKinds } from '@shared/booking-kinds';
import { now } from '@shared/dates';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CFHttpService } from '../../core/http/cf-http.service';
import { MsgboxService } from '../../core/msgbox.service';
import { type TravelDraft, travelPeoplePage } from '../../travellers/pages';
import { kindPages, reserveTypePage } from '../pages';
import { PlaneTypeComponent } from './plane-type.component';
import { SearchForm } from './search-form';

/** The booking start page, where a booking without a trip begins. */
@Component({
  selector: 'reserve-type',
  imports: [IonContent, IonFooter, PlaneTypeComponent, TitleBarComponent],
  templateUrl: './reserve-type.page.html',
  // Gives the text of each button enough room for one line.
  styles: '.cf-actions > .cf-button { flex: auto }',
})
export class ReserveTypePage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly http = inject(CFHttpService);
  private readonly msgbox = inject(MsgboxService);
  private readonly minDate = now();
  private readonly goingOn = new Tap();
  private readonly draft: TravelDraft = {};

  protected readonly reserveTypes = allKinds;
  protected readonly bookingKinds = bookingKinds;
  protected form = new SearchForm(pageParams(reserveTypePage)?.type || 'plane', this.minDate);

  protected get currentType(): BookingKind {
    return this.form.search.type;
  }

  /** Without an answer from the host app, nothing can be booked, so the page doesn't open. */
  async pageCanEnter(): Promise<boolean> {
    await this.http.getImgBaseUrl();
    return true;
  }

  /** Starts with an empty form, even if `type` is the current one. */
  protected changeType(type: BookingKind): void {
    this.form = new SearchForm(type, this.minDate);
  }

  protected nextStep(): void {
    const { flag, msg } = this.form.checkSearch();
    const { draft } = this;
    if (flag) void this.goingOn.open(() => this.stack.push(travelPeoplePage, { searchObj: this.form.search, draft }));
    else this.msgbox.log(msg);
  }

  protected checkOrderList(): void {
    void this.goingOn.open(() => this.stack.push(kindPages[this.currentType].orders));
  }
}
