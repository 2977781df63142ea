/*
 * Shows one flight of a search result with its prices. The prices are requested when the flight is
 * first opened and are stored on the flight object, so they are still there if the row is created
 * again for the same object. Reserving a price first looks for an obstacle. If there is one, an
 * alert names it; otherwise the detail page opens with the flight, the chosen price and the inputs
 * that came from the list page.
 */
import { Component, inject, input } from '@angular/core';
import { Overlays, PageStack, Tap } from '@app/navigation';
import { sameClockIn } from '@shared/dates';
import { compareMoney, isPriced } from '@shared/money';
import { AboutDirective } from '@ui/about.directive';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type BookingSearch, type OrderOptions } from '../../core/booking-search';
import { ESupplierNameText } from '../../core/order.enums';
import { hasTooFewSeats, seatsText } from '../../core/results/seats';
import { planeDetailPage } from '../pages';
import { type PlaneListParams } from '../plane-params';
import { type PlaneCabin, type PlaneItem, sizeOf } from '../plane-records';
import { PlaneReserveService } from '../service/plane-reserve.service';
import { PlaneInfoComponent } from './plane-info.component';

/** A tap on the flight shows its prices. */
@Component({
  selector: 'plane-list-item',
  imports: [AboutDirective, AmountPipe, PlaneInfoComponent],
  templateUrl: './plane-list-item.component.html',
  styleUrls: ['../../core/results/result-row.scss', './plane-list-item.component.scss'],
})
export class PlaneListItemComponent {
  readonly planeItem = input.required<PlaneItem>();
  readonly searchObj = input.required<BookingSearch>();
  readonly travellerList = input<PlaneListParams['travellerList']>();
  readonly travellerNote = input<string>();
  readonly contact = input<PlaneListParams['contact']>();
  readonly orderOptions = input<OrderOptions>();
  readonly tripId = input<string>();
  readonly detailId = input<string>();
  /** This input and the next three are only set if the user changes a ticket. */
  readonly originalId = input<string>();
  readonly ticketNo = input<string>();
  readonly changeReason = input<string>();
  /**
   * Needed only for the comparison in `obstacleTo`; unlike the inputs above, it is not handed to
   * the detail page.
   */
  readonly originalTicketPrice = input<number>();

  /**
   * A template can only reach members of its component, so the imported helpers are repeated as
   * fields.
   */
  protected readonly ESupplierNameText = ESupplierNameText;
  protected readonly isPriced = isPriced;
  protected readonly seatsText = seatsText;
  protected readonly sizeOf = sizeOf;
  /** A failure needs no toast, because the flight then shows a button to try again. */
  protected readonly loading = new Tap({ keepsPageUsable: true, isTold: () => true });

  private readonly planes = inject(PlaneReserveService);
  private readonly overlays = inject(Overlays);
  private readonly stack = inject(PageStack);
  private readonly reserving = new Tap();

  protected async toggleShow(flight: PlaneItem): Promise<void> {
    // A tap during loading changes nothing, so it can neither start a second request nor reverse
    // the opening that is under way.
    if (this.loading.busy) return;
    const opens = !flight.toggle;
    // An empty list counts as loaded, so a flight without offers is not requested again each time
    // it opens.
    if (opens && !flight.cabins) await this.loadCabins(flight);
    // The result of the load is not checked: after a failure the flight must open too, because the
    // button to try again is shown there.
    flight.toggle = opens;
  }

  protected loadCabins(flight: PlaneItem): Promise<boolean> {
    return this.loading.run(() => this.getAgentPrice(flight));
  }

  /**
   * The callback returns the promise of either the alert or the new page, and the inputs are read
   * only when it runs.
   */
  protected reserve(planeDetail: PlaneItem, cabinDetail: PlaneCabin): Promise<boolean> {
    return this.reserving.open(() => {
      const subTitle = this.obstacleTo(cabinDetail);
      if (subTitle) return this.overlays.alert({ subTitle, buttons: ['确定'] }).closed;
      return this.stack.push(planeDetailPage, {
        planeDetail,
        cabinDetail,
        searchObj: this.searchObj(),
        travellerList: this.travellerList(),
        travellerNote: this.travellerNote(),
        contact: this.contact(),
        orderOptions: this.orderOptions(),
        tripId: this.tripId(),
        detailId: this.detailId(),
        originalId: this.originalId(),
        ticketNo: this.ticketNo(),
        changeReason: this.changeReason(),
      });
    });
  }

  private async getAgentPrice(flight: PlaneItem): Promise<void> {
    const { departCity, arriveCity, date = '' } = this.searchObj();
    // Assigned only after the reply has arrived. If the request throws, `cabins` keeps its old
    // value, and the next opening loads again if that was undefined.
    flight.cabins = await this.planes.getPlaneDetail(
      {
        flightNo: flight.flightNo,
        companyId: '',
        departureAirportCode: departCity?.id ?? '',
        arrivalAirportCode: arriveCity.id,
        // The service reads the day in UTC.
        date: sameClockIn('UTC', date).toISOString(),
      },
      flight.segments[0].airline.code,
    );
  }

  /**
   * Returns the text for the alert, or undefined if the price can be reserved. The seats are
   * checked first, so their text wins if both obstacles apply.
   */
  private obstacleTo({ seatCount, ticketPrice }: PlaneCabin): string | undefined {
    if (hasTooFewSeats(seatCount, this.travellerList()?.length ?? 0)) {
      return '剩余票量过少，无法满足您的需求，请选择其他航班/价格';
    }
    // With an original price of 800, a fare of 750 is refused for a change, but a fare of exactly
    // 800 is accepted.
    const isCheaper = compareMoney(ticketPrice, this.originalTicketPrice()) < 0;
    return this.originalId() && isCheaper ? '改签票价不能小于原票价' : undefined;
  }
}
