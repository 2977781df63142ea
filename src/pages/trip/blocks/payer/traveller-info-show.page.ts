/*
 * Shows the travellers, the payer and the submitter of the trip that the caller passes as page
 * parameters. Travellers and payer are read when the page is created, while the submitter may have
 * to be fetched in `pageCanEnter`. From here the user can open the travel policy in a dialog or
 * close the modal.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, type PageHooks, Tap, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ModelsService } from '@models/models.service';
import { type Staff } from '@models/staff/staff';
import { type TripQuery } from '@models/trip/trip-query';
import { policyBtnPage } from '@pages/trip/detail/pages';
import { asRecord } from '@shared/as-record';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { ModalDlgService } from '@widgets/modal-dialog/modal-dlg.service';
import { travellerInfoShowPage } from '../pages';
import { ProjectComponent } from './project.component';

/** Some servers add the travel policy on which the traveller's budget is based. */
export type Traveller = Partial<Staff> & { budgetTravelPolicy?: { id: string } | null };

/** An approval request or a trip plan. */
export interface ShownTrip {
  query?: TripQuery | string | null;
  staffListSnapshot?: Traveller[] | null;
  submitterSnapshot?: Partial<Staff> | null;
  /** The id of the person shown as submitter if `submitterSnapshot` is missing. */
  auditUser?: string | null;
}

export interface TravellerInfoParams {
  travellers: Traveller[];
  trip?: ShownTrip;
  /** The travel policy to show if no traveller has a `budgetTravelPolicy`. */
  policyId?: string;
}

/** Shows a trip's payer, travellers and submitter. */
@Component({
  imports: [AvatarComponent, IonContent, ProjectComponent, TitleBarComponent],
  templateUrl: './traveller-info-show.page.html',
  styles: '.cf-icon-button { color: var(--cf-action) }',
})
export class TravellerInfoShowPage implements PageHooks {
  /**
   * Optional, so the page can also be created outside a modal. `dismiss` then does nothing.
   */
  private readonly modal = inject(ModalRef, { optional: true });
  private readonly dialogs = inject(ModalDlgService);
  private readonly models = inject(ModelsService);
  private readonly params: TravellerInfoParams = pageParams(travellerInfoShowPage);
  private readonly opening = new Tap();

  protected readonly travellers = this.params.travellers;
  /**
   * Without a trip this is an empty object, which `ProjectComponent` would still show as a row.
   */
  protected readonly tripQuery = this.params.trip ? asRecord<TripQuery>(this.params.trip.query) : {};
  /**
   * Not set until `pageCanEnter` has finished.
   */
  protected submitter?: Partial<Staff> | null;

  /**
   * Never refuses entry: the hook serves to wait for the submitter. If the staff request fails,
   * the returned promise is rejected.
   */
  async pageCanEnter(): Promise<boolean> {
    const { trip } = this.params;
    // The snapshot comes first, and the staff record is requested only if there is none.
    this.submitter = trip?.submitterSnapshot ?? (await this.models.staff.get(trip?.auditUser));
    return true;
  }

  protected showPolicy(): Promise<boolean> {
    // If travellers have different policies, the last one counts. With policies p1, none and p2,
    // the dialog gets the third traveller's id and p2.
    const last = this.travellers.filter((traveller) => traveller.budgetTravelPolicy).at(-1);
    // If no traveller has a policy, `staffId` is undefined and `tid` comes from the parameters.
    const scope = { staffId: last?.id, tid: last?.budgetTravelPolicy?.id ?? this.params.policyId, isShowTitle: true };
    return this.opening.open(() => this.dialogs.createDialog({ page: policyBtnPage, scope }));
  }

  protected dismiss(): void {
    void this.modal?.close();
  }
}
