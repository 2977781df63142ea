import { Component, type OnInit, inject } from '@angular/core';
import { type OverlayRef, Overlays, type PageHooks, PageStack, fetchAhead, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { errorText } from '@shared/error-text';
import { mayAct } from '@shared/work';
import { TitleBarComponent } from '@ui/title-bar.component';
import { addReasonPage, selectDepartmentPage } from '../../budget/pages';
import { bookingTap } from '../../core/booking-tap';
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

/** The step between a search and its list: who travels, who pays, and why. */
@Component({
  selector: 'travel-people-page',
  imports: [ContactInfoEditComponent, IonContent, IonFooter, TitleBarComponent, TravellerRowsComponent],
  templateUrl: './travel-people.page.html',
  styleUrl: './travel-people.page.scss',
})
export class TravelPeoplePage implements OnInit, PageHooks {
  private readonly searchObj = pageParams(travelPeoplePage).searchObj;
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly asking = bookingTap();
  private readonly loads = new RunningLoads();

  protected readonly form = new TravelForm(inject(ConfigService));
  protected readonly submitting = bookingTap();

  ngOnInit(): void {
    this.meanwhile(this.form.suggestContact());
    fetchAhead(selectDepartmentPage, addReasonPage, addTravellerPage);
  }

  /** A booking form may have saved other documents. */
  pageWillEnter(): void {
    this.meanwhile(this.form.external.reload());
    this.meanwhile(this.form.staff.reloadDocuments());
  }

  addDepartment(): void {
    const open = () => this.overlays.modal(selectDepartmentPage, { selectedObj: this.form.selectedObj });
    this.ask(open, (payer) => this.meanwhile(this.form.setPayer(payer)));
  }

  addReason(): void {
    const { reasonId, orderOptions } = this.form;
    const open = () => this.overlays.modal(addReasonPage, { reasonId, writeReason: orderOptions.cause });
    this.ask(open, (reason) => this.form.setReason(reason));
  }

  addPeople(): void {
    const { staff } = this.form;
    const open = () => this.overlays.modal(addTravellerPage, { staffsId: JSON.stringify(staff.ids) });
    this.ask(open, (ids) => this.showChoice(staff.choose(ids)));
  }

  addExternalPeople(): void {
    const { external } = this.form;
    const open = () => this.overlays.modal(addExternalTravellerPage, { staffsId: JSON.stringify(external.ids) });
    this.ask(open, (ids) => this.showChoice(external.choose(ids)));
  }

  goChoose(staffId: string): void {
    const open = () => this.overlays.modal(licenseTypePage, { staffId, type: this.searchObj.type });
    this.ask(open, () => this.showChoice(this.form.staff.reload()));
  }

  goExternalChoose(id: string): void {
    const open = () => this.overlays.modal(createExternalTravellerPage, { id, type: this.searchObj.type });
    this.ask(open, () => this.showChoice(this.form.external.reload()));
  }

  submit(): void {
    void this.submitting.run(async () => {
      const { form, searchObj } = this;
      if (!(await this.loads.succeed()) || !mayAct()) return;
      if (!this.checkForm() || !searchObj.type) return;
      const { finalTraveller: travellerList, contactsPeople: contact, orderOptions } = form;
      await this.stack.push(kindPages[searchObj.type].search, { searchObj, travellerList, contact, orderOptions });
    });
  }

  checkForm(): boolean {
    const problem = this.form.problem();
    if (problem) this.msgbox.log(problem);
    return !problem;
  }

  protected toFixed(text: string): string {
    return text.length > 16 ? `${text.slice(0, 15)}...` : text;
  }

  /** One modal at a time. One that closes without a result changes nothing. */
  private ask<R>(open: () => OverlayRef<R>, take: (result: R) => void): void {
    void this.asking.open(async () => {
      const { data } = await open().closed;
      if (data) take(data);
    });
  }

  /** The form can be submitted after this has failed too. */
  private meanwhile(load: Promise<void>): void {
    this.loads.add(load.catch(console.error));
  }

  /** The rows don't change when this fails, so the user has to be told. */
  private showChoice(load: Promise<void>): void {
    this.loads.add(load);
    load.catch((error) => this.msgbox.log(errorText(error)));
  }
}
