/*
 * Lists the travellers of a booking under a title that depends on the kind of journey. Two
 * switches set by the parent decide how much a row reveals: `create` chooses between the full and
 * the changed document number, and `getTicket` allows ticket numbers. Nothing is emitted or
 * stored.
 */
import { Component, input } from '@angular/core';
import { type JourneyKind, bookingKinds } from '@shared/booking-kinds';
import { IdCardChange } from '@ui/pipes/names.pipes';
import { ECertificateTypeText } from '../booking.enums';
import { type Passenger } from '../traveller';

/**
 * All fields are optional, so incomplete travellers can be shown as well. No field can serve as a
 * key, which is why the rows are tracked by index.
 */
type ShownPassenger = Partial<Pick<Passenger, 'fullName' | 'mobile' | 'certificateType' | 'idNo' | 'ticketNo'>>;

/**
 * Exported so that other code can use the same title as the card.
 */
export const passengersTitle = (tripType: JourneyKind) => `${bookingKinds[tripType].traveller}信息`;

/**
 * `&ngsp;` keeps a space between name and phone number that Angular would otherwise strip from the
 * template.
 */
@Component({
  selector: 'passenger-info',
  imports: [IdCardChange],
  template: `
    <section class="cf-card">
      <h2 class="cf-head">{{ title }}</h2>
      @for (passenger of passengerInfo(); track $index) {
        <div class="cf-row">
          <span class="main">
            <span class="name">{{ passenger.fullName }}</span>&ngsp;<span class="cf-soft cf-number">{{
              passenger.mobile
            }}</span>
            <small class="cf-number">
              {{ ECertificateTypeText[passenger.certificateType!] }}
              {{ create() ? passenger.idNo : (passenger.idNo | identify_change) }}
            </small>
            @if (showsTickets && passenger.ticketNo) {
              <small class="cf-number">票号 {{ passenger.ticketNo }}</small>
            }
          </span>
        </div>
      }
    </section>
  `,
  styles: '.name { margin-inline-end: var(--cf-gap-xs) }',
})
export class PassengerInfoComponent {
  /**
   * An empty list leaves the card with only its title.
   */
  readonly passengerInfo = input.required<readonly ShownPassenger[]>();
  readonly tripType = input.required<JourneyKind>();
  /** If true, flight passengers are shown with their ticket numbers. */
  readonly getTicket = input(false);
  /** If true, document numbers are shown in full. Forms for new orders set it. */
  readonly create = input(false);

  protected readonly ECertificateTypeText = ECertificateTypeText;

  protected get title(): string {
    return passengersTitle(this.tripType());
  }

  /**
   * The condition for the whole list. Each row also needs a `ticketNo` of its own, and for a train
   * the result is false even if `getTicket` is true.
   */
  protected get showsTickets(): boolean {
    return this.getTicket() && this.tripType() === 'plane';
  }
}
