/*
 * Collects the payer, the trip reason, the travellers and the contact person in a TravelForm, then
 * passes them on with the search to the next page for the chosen kind of booking. Modals supply
 * the payer, the reason and the people, and their results go into the form. The requests that
 * follow a choice run on while the user continues, and are kept in loads. Submitting waits for
 * them first, then checks the form and moves on.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { type OverlayRef, Overlays, type PageHooks, PageStack, fetchAhead, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { withMiddleDots } from '@shared/checks';
import { errorText } from '@shared/error-text';
import { withTimeout } from '@shared/timeouts';
import { mayAct } from '@shared/work';
import { TitleBarComponent } from '@ui/title-bar.component';
import { addReasonPage, selectDepartmentPage } from '../../budget/pages';
import { bookingTap } from '../../core/booking-tap';
import { ITravelerTypeType } from '../../core/booking.enums';
import { type ChosenTravellers } from '../../core/chosen-travellers';
import { ConfigService } from '../../core/config.service';
import { ContactInfoEditComponent } from '../../core/contacts/contact-info-edit.component';
import { MsgboxService } from '../../core/msgbox.service';
import { kindPages } from '../../entry/pages';
import {
  addExternalTravellerPage,
  addTravellerPage,
  createExternalTravellerPage,
  licenseTypePage,
  travelPeoplePage,
} from '../pages';
import { RunningLoads } from '../running-loads';
import { TravelForm } from './travel-form';
import { TravellerRowsComponent } from './traveller-rows.component';

const { STAFF, EXTERNAL_TRAVELER } = ITravelerTypeType;

/** The user chooses the travellers here, between the search form and the results. */
@Component({
  selector: 'travel-people-page',
  imports: [ContactInfoEditComponent, IonContent, IonFooter, TitleBarComponent, TravellerRowsComponent],
  templateUrl: './travel-people.page.html',
  styleUrl: './travel-people.page.scss',
})
export class TravelPeoplePage implements OnInit, PageHooks {
  private readonly params = pageParams(travelPeoplePage);
  private readonly searchObj = this.params.searchObj;
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly asking = bookingTap();
  private readonly loads = new RunningLoads();

  protected readonly STAFF = STAFF;
  protected readonly EXTERNAL_TRAVELER = EXTERNAL_TRAVELER;
  protected readonly form: TravelForm;
  protected readonly submitting = bookingTap();

  /** If the user goes back, changes the search and returns, `draft` still has the earlier input. */
  constructor() {
    const { draft = {} } = this.params;
    const isNew = !draft.form;
    // Writes a new form into the draft object of the parameters, where a later instance of this
    // page can find it. Without a draft parameter, the form goes into the default object and lasts
    // no longer than this page.
    this.form = draft.form ??= new TravelForm(inject(ConfigService));
    // Not repeated for an earlier form: the user may have emptied a contact field, and another
    // suggestion would fill it again.
    if (isNew) this.runInBackground(this.form.suggestContact());
  }

  ngOnInit(): void {
    fetchAhead(selectDepartmentPage, addReasonPage, addTravellerPage);
  }

  /** People and documents may have been changed on a booking form, or by other users. */
  pageWillEnter(): void {
    this.runInBackground(this.form.people.reload());
  }

  addDepartment(): void {
    const open = () => this.overlays.modal(selectDepartmentPage, { selectedObj: this.form.selectedObj });
    // setPayer stores the payer at once and then fetches the cost centre, which submit waits for.
    // If that request fails, the booking can go on without a cost centre.
    this.ask(open, (payer) => this.runInBackground(this.form.setPayer(payer)));
  }

  addReason(): void {
    const { reasonId, orderOptions } = this.form;
    const open = () => this.overlays.modal(addReasonPage, { reasonId, writeReason: orderOptions.cause });
    this.ask(open, (reason) => this.form.setReason(reason));
  }

  addPeople(): void {
    // The modal takes the chosen ids as JSON text, for example ["a","b"] for the ids a and b.
    const staffsId = JSON.stringify(this.form.people.idsOf(STAFF));
    this.askWho(STAFF, () => this.overlays.modal(addTravellerPage, { staffsId }));
  }

  addExternalPeople(): void {
    const staffsId = JSON.stringify(this.form.people.idsOf(EXTERNAL_TRAVELER));
    this.askWho(EXTERNAL_TRAVELER, () => this.overlays.modal(addExternalTravellerPage, { staffsId }));
  }

  goChoose(staffId: string): void {
    // No choose function is passed, so the travellers are reloaded whatever the modal returns.
    this.askFor(() => this.overlays.modal(licenseTypePage, { staffId, type: this.searchObj.type }));
  }

  goExternalChoose(id: string): void {
    this.askFor(() => this.overlays.modal(createExternalTravellerPage, { id, type: this.searchObj.type }));
  }

  submit(): void {
    void this.submitting.run(async () => {
      const { form, searchObj } = this;
      // succeed() returns false if a load from showChoice fails during the wait. Its toast gives
      // the reason, so nothing more is shown here. Failures in runInBackground don't stop the
      // submission.
      if (!(await this.loads.succeed()) || !mayAct()) return;
      // Has to come before the check, because problem() reads the name from the form.
      form.contactsPeople.name = withMiddleDots(form.contactsPeople.name);
      if (!this.checkForm() || !searchObj.type) return;
      const { people, contactsPeople: contact, orderOptions } = form;
      // A new array, so adding or removing people here later doesn't change the list that was
      // passed on. The contact and the order options are the form's own objects, not copies.
      const travellerList = [...people.list];
      await this.stack.push(kindPages[searchObj.type].search, { searchObj, travellerList, contact, orderOptions });
    });
  }

  checkForm(): boolean {
    const problem = this.form.problem();
    if (problem) this.msgbox.log(problem);
    return !problem;
  }

  /**
   * Up to 16 characters stay whole. A text of 17 is cut to its first 15 and three dots.
   */
  protected toFixed(text: string): string {
    return text.length > 16 ? `${text.slice(0, 15)}...` : text;
  }

  /** Opens one modal at a time. */
  private ask<R>(open: () => OverlayRef<R>, take: (result: R) => void): void {
    void this.asking.open(async () => {
      const { data } = await open().closed;
      // A modal that closes without a result leaves the form as it was.
      if (data) take(data);
    });
  }

  /**
   * An empty array still counts as a result, so it clears this group of travellers, while closing
   * without a result just reloads them.
   */
  private askWho(kind: ITravelerTypeType, open: () => OverlayRef<string[]>): void {
    this.askFor(open, (people, ids) => people.choose(kind, ids));
  }

  /**
   * Reloads the travellers after the modal, even without a result, because the user may have changed their documents.
   */
  private askFor<R>(open: () => OverlayRef<R>, choose?: (people: ChosenTravellers, result: R) => Promise<void>): void {
    void this.asking.open(async () => {
      const { data } = await open().closed;
      const { people } = this.form;
      this.showChoice(data && choose ? choose(people, data) : people.reload());
    });
  }

  /** If the request fails, the form can still be submitted. */
  private runInBackground(load: Promise<void>): void {
    // The catch comes before add, so loads counts this request as succeeded even after an error or
    // a timeout. The timeout limits how long submit can wait for it.
    this.loads.add(withTimeout(load).catch(console.error));
  }

  /** If the request fails, the rows don't change, so a toast says why. */
  private showChoice(load: Promise<void>): void {
    // Added without a catch, so loads sees a failure and a waiting submit stops. The catch below
    // is a separate branch and doesn't hide the error from loads.
    this.loads.add(load);
    load.catch((error) => this.msgbox.log(errorText(error)));
  }
}
