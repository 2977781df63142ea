import { Component, inject, input } from '@angular/core';
import { Overlays, Tap } from '@app/navigation';
import { type JourneyKind } from '@shared/booking-kinds';
import { ECertificateTypeText, ITravelerTypeType } from '../core/booking.enums';
import { passengersTitle } from '../core/passengers/passenger-info.component';
import { type Passenger } from '../core/traveller';
import { createExternalTravellerPage, licenseTypePage } from '../travellers/pages';

/** The passengers of a booking form. A tap lets the user choose a document, which is written into the form's entry. */
@Component({
  selector: 'passenger-info-edit',
  template: `
    <section class="cf-card">
      <h2 class="cf-head">{{ title }}</h2>
      @for (passenger of passengerInfoList(); track $index) {
        <button type="button" class="cf-row" (click)="goChoose(passenger.staffId)">
          <span class="main">
            <span class="name">{{ passenger.fullName }}</span>&ngsp;<span class="cf-soft cf-number">{{
              passenger.mobile
            }}</span>
            @if (passenger.idNo) {
              <small class="cf-number"
                >{{ ECertificateTypeText[passenger.certificateType] }} {{ passenger.idNo }}</small
              >
            } @else {
              <small class="missing">添加证件信息</small>
            }
          </span>
          <i class="icon-drop-right"></i>
        </button>
      }
    </section>
  `,
  styles: `
    .name {
      margin-inline-end: var(--cf-gap-xs);
    }
    .main > .missing {
      color: var(--cf-action-text);
    }
  `,
})
export class PassengerInfoEditComponent {
  readonly passengerInfoList = input.required<readonly Passenger[]>();
  readonly tripType = input.required<JourneyKind>();

  protected readonly ECertificateTypeText = ECertificateTypeText;
  private readonly overlays = inject(Overlays);
  private readonly choosing = new Tap();

  protected get title(): string {
    return passengersTitle(this.tripType());
  }

  async goChoose(staffId: string): Promise<void> {
    await this.choosing.open(() => this.chooseDocument(staffId));
  }

  private async chooseDocument(staffId: string): Promise<void> {
    const entries = () => this.passengerInfoList().filter((passenger) => passenger.staffId === staffId);
    const [tapped] = entries();
    if (!tapped) return;

    const isExternal = tapped.itravelerType === ITravelerTypeType.EXTERNAL_TRAVELER;
    const modal = isExternal
      ? this.overlays.modal(createExternalTravellerPage, { id: staffId })
      : this.overlays.modal(licenseTypePage, { staffId });
    const { data } = await modal.closed;
    if (!data) return;

    const { idNo, fullName, lastName, firstName, certificateType, mobile } = data;
    for (const entry of entries()) {
      Object.assign(entry, { idNo, fullName, lastName, firstName, certificateType }, isExternal && { mobile });
    }
  }
}
