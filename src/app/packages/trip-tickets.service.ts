import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { type Place } from '@models/place/place';
import { type Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType, bookingText } from '@models/trip/trip.enums';
import { asList } from '@shared/as-record';
import { inTime, patience } from '@shared/patience';
import { confirmed } from '@ui/confirmed';
import { BookingPeopleService } from './booking-callbacks/booking-people.service';
import { BookingService, type TripOrder, type TripTraveller, withoutTicket } from './entry-services';

/** Who travels together, and what is booked for them. */
export interface TripTickets {
  travellers: TripTraveller[];
  orders: TripOrder[];
}

/** Finds out who of a trip's travellers has their tickets and rooms. */
@Injectable({ providedIn: 'root' })
export class TripTicketsService {
  private readonly booking = inject(BookingService);
  private readonly people = inject(BookingPeopleService);
  private readonly cities = inject(CityService);
  private readonly overlays = inject(Overlays);
  private readonly models = inject(ModelsService);

  /** Nothing for who travels alone: the items say whether they are booked. */
  async ofTrip(plan: TripPlan): Promise<TripTickets | undefined> {
    if (asList(plan.staffList).length < 2) return undefined;
    const [travellers, orders] = await Promise.all([this.travellersOf(plan), this.booking.getTripOrders(plan.id)]);
    return { travellers, orders };
  }

  /** Those who still need a ticket or a room for an item. */
  lacking(detail: AnyTripDetail, plan: TripPlan, { travellers, orders }: TripTickets): TripTraveller[] {
    const { id, orderNo } = detail;
    const { city } = detail as TripDetailHotel;
    const { deptCity, arrivalCity } = detail as TripDetailTraffic;
    const places = (detail.type === ETripType.HOTEL ? [city] : [deptCity, arrivalCity]).map((each) =>
      this.nameOf(each),
    );
    // What a modification has made useless stands in the plan alone, as the tickets of companions may.
    const misfits = plan.oldId ? asList<string>(plan.orderNoes).filter((number) => number !== orderNo) : [];
    return withoutTicket({ id, orderNo, places, misfits, since: plan.createdAt }, travellers, orders);
  }

  /**
   * Whom to book an item for: those who lack a ticket or a room, with a word about the others. Where nobody does, it
   * asks, and gives nothing when the user would not book again.
   */
  async toBook(
    detail: AnyTripDetail,
    plan: TripPlan,
  ): Promise<{ travellerIds: string[]; travellerNote?: string } | undefined> {
    const travellerIds = asList<string>(plan.staffList);
    const tickets = await this.ifKnown(plan);
    const lacking = tickets && this.lacking(detail, plan, tickets);
    if (lacking?.length && lacking.length < travellerIds.length) {
      const others = tickets!.travellers.filter((each) => !lacking.includes(each));
      return { travellerIds: lacking.map(({ id }) => id), travellerNote: `${namesOf(others)}已预订，不在本次预订之列` };
    }
    const isBooked = lacking?.length === 0 || bookingText(detail.reserveStatus) === '已预订';
    return isBooked && !(await this.confirmAgain()) ? undefined : { travellerIds };
  }

  /** The names of those who travel with somebody for whom an item is to be booked. */
  async companionsOn({ tripPlanId }: AnyTripDetail, { id }: Pick<Staff, 'id'>): Promise<string> {
    const plan = await this.models.tripPlan.get(tripPlanId);
    const others = asList<string>(plan?.staffList).filter((each) => each !== id);
    return plan && others.length ? namesOf((await this.travellersOf(plan)).filter((each) => each.id !== id)) : '';
  }

  /** Whether to book an item for one person, who is asked where they have a ticket or a room already. */
  async mayBookFor({ id }: Pick<Staff, 'id'>, detail: AnyTripDetail): Promise<boolean> {
    const plan = await this.models.tripPlan.get(detail.tripPlanId);
    const tickets = plan && (await this.ifKnown(plan));
    const isBooked = tickets
      ? !this.lacking(detail, plan, tickets).some((each) => each.id === id) && asList(plan.staffList).includes(id)
      : bookingText(detail.reserveStatus) === '已预订';
    return !isBooked || this.confirmAgain();
  }

  /** What can't be found out stops nobody, but is no answer either. The tap that waits for it has to go on in time. */
  private ifKnown(plan: TripPlan): Promise<TripTickets | void> {
    return inTime(this.ofTrip(plan), patience / 2).catch(console.error);
  }

  /** Whether the user wants another ticket or room for who has one. */
  private confirmAgain(): Promise<boolean> {
    return confirmed(this.overlays, {
      title: '该行程已预订',
      message: '再次预订会产生重复的订单，确定继续吗？',
      yes: '继续预订',
    });
  }

  private async travellersOf({ staffList, staffListSnapshot }: TripPlan): Promise<TripTraveller[]> {
    const ids = asList<string>(staffList);
    const known = asList<Partial<TripTraveller>>(staffListSnapshot);
    const isKnown = ids.every((id) => known.some((each) => each.id === id && each.name));
    const people = isKnown ? known : await this.people.getUserInfo(ids);
    return ids.map((id) => ({ ...people.find((each) => each.id === id), id }));
  }

  private nameOf(city: Place | string | null | undefined): string | undefined {
    return typeof city === 'string' ? this.cities.cityMap[city]?.name : city?.name;
  }
}

export const namesOf = (people: readonly TripTraveller[]): string =>
  people.flatMap(({ name }) => name || []).join('、');
