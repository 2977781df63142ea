import { DestroyRef, Injectable, inject } from '@angular/core';
import { Navigation, Overlays } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { ModelsService } from '@models/models.service';
import { type Place } from '@models/place/place';
import { Staff } from '@models/staff/staff';
import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { type TripPlan } from '@models/trip/trip-plan';
import { ETripType, bookingText } from '@models/trip/trip.enums';
import { asList } from '@shared/as-record';
import { allKinds, isJourneyKind } from '@shared/booking-kinds';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { withTimeout, answerTimeout } from '@shared/timeouts';
import { BookingPeopleService } from './booking-callbacks/booking-people.service';
import { BookingOrdersService } from './booking-orders.service';
import {
  type BookedItem,
  BookingService,
  type ItemKeys,
  type PeopleToBook,
  type TripOrder,
  type TripTraveller,
  numbersOf,
  unpaidFor,
  withoutTicket,
} from './entry-services';

export interface TripTickets {
  travellers: Traveller[];
  orders: TripOrder[];
}

interface Traveller extends TripTraveller {
  /** Whether the person has left the company, and so needs no ticket. */
  hasLeft: boolean;
}

/** Finds the travellers who already have a ticket or a room. Asks the user before a second one is booked. */
@Injectable({ providedIn: 'root' })
export class TripTicketsService {
  private readonly booking = inject(BookingService);
  private readonly ways = inject(BookingOrdersService);
  private readonly navigation = inject(Navigation);
  private readonly people = inject(BookingPeopleService);
  private readonly cities = inject(CityService);
  private readonly overlays = inject(Overlays);
  private readonly models = inject(ModelsService);
  /**
   * For each trip item: the orders that existed when the user agreed to book again. `beforeOrder` only asks about newer
   * orders.
   */
  private readonly accepted = new Map<string, string[]>();

  /** The running search for the tickets of a trip item. */
  private runningSearch?: { id: string; tickets: Promise<TripTickets> };

  constructor() {
    const forget = () => {
      this.accepted.clear();
      this.runningSearch = undefined;
    };
    inject(EventBus).subscribe(identityChanged, forget, inject(DestroyRef));
  }

  /** Undefined for a single traveller, because then each trip item says whether it is booked. */
  async ofTrip(plan: TripPlan): Promise<TripTickets | undefined> {
    return asList(plan.staffList).length < 2 ? undefined : this.find(plan);
  }

  /** `travellers` are those who have or need a ticket or a room for the item, `lacking` those who still need one. */
  onItem(
    detail: AnyTripDetail,
    plan: TripPlan,
    { travellers, orders }: TripTickets,
  ): Record<'travellers' | 'lacking', Traveller[]> {
    const without = withoutTicket(this.itemOf(detail, plan), travellers, orders);
    return {
      travellers: travellers.filter((each) => !each.hasLeft || !without.includes(each)),
      lacking: without.filter(({ hasLeft }) => !hasLeft),
    };
  }

  /**
   * Finds the travellers without an order for this item, with a note about the others. If all have an order, paid or
   * not, asks the user whether to book again. Undefined unless the user agrees. Rejects if all travellers have left the
   * company.
   */
  async toBook(
    detail: AnyTripDetail,
    plan: TripPlan | null | undefined,
    travellerIds = asList<string>(plan?.staffList),
  ): Promise<PeopleToBook | undefined> {
    this.accepted.delete(detail.id);
    const userId = await Staff.getCurrentId();
    const hasOthers = asList<string>(plan?.staffList).some((id) => id !== userId);
    const mustLook = hasOthers || bookingText(detail.reserveStatus) !== '待预订';
    const tickets = plan && mustLook ? await this.ifKnown(this.find(plan, detail)) : undefined;
    return this.choose(travellerIds, detail, plan, tickets);
  }

  /**
   * Like `toBook`, but in two steps. Call this early, because it searches for existing tickets. Call the returned
   * function just before the order: it asks the same question, but not about orders that existed when the user last
   * agreed.
   */
  async beforeOrder(
    { tripId, detailId }: ItemKeys,
    travellerIds: string[],
  ): Promise<() => Promise<PeopleToBook | undefined>> {
    const records = Promise.all([this.models.tripPlan.get(tripId), this.models.tripDetail.get(detailId)]);
    const [plan, item] = (await this.ifKnown(records)) ?? [];
    if (!plan || !item) return async () => ({ travellerIds });
    const detail = item as AnyTripDetail;
    const tickets = await this.ifKnown(this.lookFor(plan, detail));
    const accepted = this.accepted.get(detailId) ?? [];
    const isNews = (order: TripOrder) => !numbersOf(order).some((number) => accepted.includes(number));
    const news = tickets && { ...tickets, orders: tickets.orders.filter(isNews) };
    return () => this.choose(travellerIds, detail, plan, news);
  }

  /** Whether this person travels on the trip. The applicant may have applied for colleagues only. */
  async isTraveller({ id }: Pick<Staff, 'id'>, { tripPlanId }: AnyTripDetail): Promise<boolean> {
    const travellers = asList<string>((await this.models.tripPlan.get(tripPlanId))?.staffList);
    return !travellers.length || travellers.includes(id);
  }

  /** The names of the people who travel with this person. */
  async companionsOn({ tripPlanId }: AnyTripDetail, { id }: Pick<Staff, 'id'>): Promise<string> {
    const plan = await this.models.tripPlan.get(tripPlanId);
    const others = asList<string>(plan?.staffList).filter((each) => each !== id);
    if (!plan || !others.length) return '';
    return namesOf((await this.travellersOf(plan)).filter((each) => each.id !== id && !each.hasLeft));
  }

  /** If this person already has a ticket or a room, asks the user whether to book another one. */
  async mayBookFor({ id }: Pick<Staff, 'id'>, detail: AnyTripDetail): Promise<boolean> {
    return !!(await this.toBook(detail, await this.models.tripPlan.get(detail.tripPlanId), [id]));
  }

  private async choose(
    travellerIds: string[],
    detail: AnyTripDetail,
    plan: TripPlan | null | undefined,
    tickets: TripTickets | void,
  ): Promise<PeopleToBook | undefined> {
    if (!plan || !tickets) {
      const isBooked = bookingText(detail.reserveStatus) === '已预订' && !this.accepted.has(detail.id);
      return isBooked && !(await this.confirmAgain(detail)) ? undefined : { travellerIds };
    }
    const { travellers, orders } = tickets;
    const chosen = travellers.filter(({ id }) => travellerIds.includes(id));
    const wanted = chosen.filter(({ hasLeft }) => !hasLeft);
    if (!wanted.length && chosen.length) throw new Error(`出差人${namesOf(chosen)}已离开公司`);
    if (!wanted.length) return { travellerIds };
    const lacking = this.onItem(detail, plan, tickets).lacking.filter((each) => wanted.includes(each));
    const unpaidOf = (some: Traveller[]) => unpaidFor(some, this.itemOf(detail, plan), travellers, orders);
    const withoutOrder = lacking.filter((each) => !unpaidOf([each]).length);
    const people = [withoutOrder, lacking].find(({ length }) => length) ?? wanted;
    if (!withoutOrder.length) {
      const unpaid = unpaidOf(people);
      const userId = await Staff.getCurrentId();
      // An order can only be paid by the person who has booked it or travels on it.
      const own =
        unpaid.find(({ bookingUserId }) => !bookingUserId || bookingUserId === userId) ??
        unpaidOf(travellers.filter(({ id }) => id === userId))[0];
      if (!(await this.confirmAgain(detail, orders, unpaid[0], own))) return undefined;
    }
    const others = wanted.filter((each) => !people.includes(each));
    const [toPay, booked] = [true, false].map((lacks) =>
      namesOf(others.filter((each) => lacking.includes(each) === lacks)),
    );
    const reasons = [booked && `${booked}已预订`, toPay && `${toPay}的订单待支付`].filter(Boolean);
    return {
      travellerIds: people.map(({ id }) => id),
      ...(others.length && { travellerNote: `${reasons.join('，')}，不在本次预订之列` }),
    };
  }

  /**
   * Callers share a running search. Browsers open few connections at a time, so several slow searches would delay the
   * request for the order.
   */
  private lookFor(plan: TripPlan, detail: AnyTripDetail): Promise<TripTickets> {
    if (this.runningSearch?.id === detail.id) return this.runningSearch.tickets;
    const look = (this.runningSearch = { id: detail.id, tickets: this.find(plan, detail) });
    const end = () => {
      if (this.runningSearch === look) this.runningSearch = undefined;
    };
    look.tickets.then(end, end);
    return look.tickets;
  }

  private async find(plan: TripPlan, detail?: AnyTripDetail): Promise<TripTickets> {
    const kinds = detail && allKinds.filter((kind) => isJourneyKind(kind) === (detail.type !== ETripType.HOTEL));
    const [travellers, orders] = await Promise.all([
      this.travellersOf(plan),
      this.booking.getTripOrders(plan.id, kinds),
    ]);
    return { travellers, orders };
  }

  private itemOf(detail: AnyTripDetail, plan: TripPlan): BookedItem {
    const { id, orderNo } = detail;
    const { city } = detail as TripDetailHotel;
    const { deptCity, arrivalCity } = detail as TripDetailTraffic;
    const places = (detail.type === ETripType.HOTEL ? [city] : [deptCity, arrivalCity]).map((each) =>
      this.nameOf(each),
    );
    // For a changed trip, `plan.orderNoes` also has the orders from before the change. `since`, the time of the change,
    // tells old and new orders apart.
    const outdatedOrders = plan.oldId ? asList<string>(plan.orderNoes).filter((number) => number !== orderNo) : [];
    return { id, orderNo, places, outdatedOrders, since: plan.createdAt };
  }

  /**
   * Resolves with undefined after a failure, or after half of the usual timeout. So the user can still book before the
   * app reports a timeout.
   */
  private ifKnown<T>(answer: Promise<T>): Promise<T | void> {
    return withTimeout(answer, answerTimeout / 2).catch(console.error);
  }

  /**
   * Asks the user whether to book a second ticket or room. `unpaid` is any unpaid order for this trip item, `own` one
   * that the user can pay.
   */
  private async confirmAgain(
    { id }: AnyTripDetail,
    orders: readonly TripOrder[] = [],
    unpaid?: TripOrder,
    own?: TripOrder,
  ): Promise<boolean> {
    const { role } = await this.overlays.alert({
      title: unpaid ? '该行程有待支付的订单' : '该行程已预订',
      message: unpaid
        ? `${namesOf((own ?? unpaid).tickets)}的订单还未支付，再次预订会产生重复的订单。`
        : '再次预订会产生重复的订单，确定继续吗？',
      buttons: [
        { text: '取消', role: 'cancel' },
        { text: '继续预订', role: 'confirm' },
        ...(own ? [{ text: '去支付', role: 'pay' }] : []),
      ],
    }).closed;
    if (own && role === 'pay') void this.ways.openNextPage(this.booking.payOrder(own), this.navigation.activeStack);
    if (role === 'confirm') this.accepted.set(id, orders.flatMap(numbersOf));
    return role === 'confirm';
  }

  private async travellersOf({ staffList, staffListSnapshot }: TripPlan): Promise<Traveller[]> {
    const ids = asList<string>(staffList);
    const known = asList<Partial<TripTraveller>>(staffListSnapshot);
    const present = await this.people.getUserInfo(ids);
    return ids.map((id) => {
      const person = present.find((each) => each.id === id);
      return { ...(person ?? known.find((each) => each.id === id)), id, hasLeft: !person };
    });
  }

  private nameOf(city: Place | string | null | undefined): string | undefined {
    return typeof city === 'string' ? this.cities.cityMap[city]?.name : city?.name;
  }
}

export const namesOf = (people: readonly Pick<TripTraveller, 'name'>[]): string =>
  people.flatMap(({ name }) => name || []).join('、');
