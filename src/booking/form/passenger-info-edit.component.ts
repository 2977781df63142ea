import { Component, inject, input } from '@angular/core';
import { Overlays } from '@app/navigation';
import { type JourneyKind } from '@shared/booking-kinds';
import { errorText } from '@shared/error-text';
import { bookingTap } from '../core/booking-tap';
import { ECertificateType, ECertificateTypeText } from '../core/booking.enums';
import { type BookingCity, type BookingSearch } from '../core/booking-search';
import { type ChosenTravellers } from '../core/chosen-travellers';
import { ConfigService } from '../core/config.service';
import { MsgboxService } from '../core/msgbox.service';
import { passengersTitle } from '../core/passengers/passenger-info.component';
import { type Passenger, currentDocument, isContact } from '../core/traveller';
import { createExternalTravellerPage, licenseTypePage } from '../travellers/pages';
import { formatTravellers } from './passengers';

const { PASSPORT, HKMTP, OTHERS } = ECertificateType;

/** A tap on a passenger opens the passenger's documents. */
@Component({
  selector: 'passenger-info-edit',
  template: `
    <section class="cf-card">
      <h2 class="cf-head">{{ title }}</h2>
      @for (passenger of passengers; track passenger.staffId) {
        <button type="button" class="cf-row" (click)="goChoose(passenger)">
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
  readonly people = input.required<ChosenTravellers>();
  readonly tripType = input.required<JourneyKind>();
  /**
   * The flight's cities. If a passenger's document isn't valid for them, a tap on the passenger opens another type of
   * document.
   */
  readonly route = input<BookingSearch>();

  protected readonly ECertificateTypeText = ECertificateTypeText;
  private readonly overlays = inject(Overlays);
  private readonly config = inject(ConfigService);
  private readonly msgbox = inject(MsgboxService);
  private readonly choosing = bookingTap();

  protected get title(): string {
    return passengersTitle(this.tripType());
  }

  protected get passengers(): Passenger[] {
    return formatTravellers(this.people().list);
  }

  goChoose(passenger: Passenger): void {
    const { staffId } = passenger;
    void this.choosing.open(async () => {
      const wanted = { certificateType: await this.documentAbroad(passenger) };
      const modal = isContact(passenger)
        ? this.overlays.modal(createExternalTravellerPage, { id: staffId, ...wanted })
        : this.overlays.modal(licenseTypePage, { staffId, ...wanted });
      await modal.closed;
      // Not awaited, because the user should be able to tap the next passenger immediately.
      this.people()
        .reload()
        .catch((error) => this.msgbox.log(errorText(error)));
    });
  }

  /**
   * The type of document to open if the current one isn't valid for the flight. `HKMTP` is only valid in Hong Kong and
   * Macau.
   */
  private async documentAbroad({ staffId, certificateType }: Passenger): Promise<ECertificateType | undefined> {
    const abroad = await this.citiesAbroad();
    const valid = abroad.every(({ name }) => /^(香港|澳门)/.test(name)) ? [PASSPORT, HKMTP] : [PASSPORT];
    if (!abroad.length || [...valid, OTHERS].includes(certificateType)) return undefined;
    const documents = this.people().list.find((each) => currentDocument(each)?.staffId === staffId)?.CertificatesObj;
    return valid.find((type) => documents?.[type]?.idNo) ?? PASSPORT;
  }

  /**
   * The cities of a search may have only `id` and `name`, so they are looked up. If that fails, the city counts as
   * domestic.
   */
  private async citiesAbroad(): Promise<BookingCity[]> {
    const { departCity, arriveCity } = this.route() ?? {};
    const cities = [departCity, arriveCity].flatMap((city) => city?.id || []);
    const found = await Promise.all(cities.map((id) => this.config.getCityInfo(id).catch(() => undefined)));
    return found.flatMap((city) => (city?.isAbroad ? city : []));
  }
}
