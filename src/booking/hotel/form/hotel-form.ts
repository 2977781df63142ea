/*
 * Turns the parameters of the booking page into what the form shows and sends: the guests, the
 * price, the rooms left, the first mistake and the order request. The parameters hold the shared
 * state, and the contact's e-mail, the current price and the renewed rate are written back into
 * them. The guests come from the travellers' documents, and their number decides the total, the
 * room check and the room count of the order. Call `problem()` before `orderParam()`, because
 * `orderParam()` checks nothing itself.
 */
import { inZone } from '@shared/dates';
import { multiplyMoney } from '@shared/money';
import { type ChosenTravellers } from '../../core/chosen-travellers';
import { type PriceBreakdown } from '../../core/prices';
import { currentDocument } from '../../core/traveller';
import { type OverSpends, emailProblem } from '../../form';
import { type HotelDetail, type HotelRateItem } from '../client/hotel';
import { type HotelOrderCustomer, type HotelOrderRequest } from '../client/hotel-order';
import { getHotelPrice, stayPrice } from '../rates';
import { type HotelFormParams } from './form-params';

/** Each traveller gets a room. */
export class HotelForm {
  /**
   * The same object as the first item of the chosen room, not a copy, so `renew` also changes the
   * room in the parameters.
   */
  readonly rate: HotelRateItem;
  /**
   * Keeps the last customers with the list they were made from. The lists are compared by
   * identity, so the customers are built again when `people.list` is a new array, not when the old
   * one is changed in place.
   */
  private guests?: { of: ChosenTravellers['list']; customers: HotelOrderCustomer[] };

  constructor(
    private readonly params: HotelFormParams,
    private readonly people: Pick<ChosenTravellers, 'list'>,
  ) {
    this.rate = params.hotelInfoParams.hotelRoom.items[0];
  }

  get contactEmail(): string {
    return this.params.hotelInfoParams.contact.typedEmail ?? '';
  }

  set contactEmail(address: string) {
    this.params.hotelInfoParams.contact.typedEmail = address;
  }

  /** The guests' names come from their documents, but hotels need no document numbers. */
  get customerList(): HotelOrderCustomer[] {
    const { list } = this.people;
    if (this.guests?.of !== list) {
      // A traveller without a current document is left out here. With three travellers and one
      // such case there are two customers, and `problem` then asks the user to check the
      // travellers.
      const documents = list.flatMap((traveller) => currentDocument(traveller) ?? []);
      const customers = documents.map(({ staffId, fullName, mobile }) => customer(staffId, fullName, mobile));
      this.guests = { of: list, customers };
    }
    return this.guests.customers;
  }

  /** The price of all rooms for all nights, in yuan. */
  get total(): number {
    // `stayPrice` is multiplied by the number of rooms: 600 for the stay and two guests give 1200.
    // A missing price counts as 0.
    return multiplyMoney(stayPrice(this.params.hotelPrice) ?? 0, this.customerList.length);
  }

  get breakdown(): PriceBreakdown {
    const [hotelPriceList, customerNum] = [this.params.hotelPrice, this.customerList.length];
    return { hotelPriceList, customerNum, tripType: 'hotel', priceType: 0, totalPrice: this.total };
  }

  get roomsLeft(): string {
    const { roomCount } = this.rate;
    if (roomCount == null) return '';
    return roomCount === '10+' ? '房量充足' : `剩余${roomCount}间`;
  }

  /** Applies the hotel's current price and number of rooms. If the rate is no longer sold, no rooms are left. */
  renew({ hotelRooms }: Pick<HotelDetail, 'hotelRooms'>): void {
    const { hotelRoom, timezone } = this.params.hotelInfoParams;
    const room = hotelRooms?.find(({ roomTypeId }) => roomTypeId === hotelRoom.roomTypeId);
    const rate = room?.items?.find(({ roomProductTypeId }) => roomProductTypeId === this.rate.roomProductTypeId);
    // The price follows the rate even if it is no longer available. If the rate is missing from
    // the answer, the old price stays.
    if (rate) this.params.hotelPrice = getHotelPrice(rate, timezone);
    // `roomCount: undefined` comes first so that a new rate without a count clears the old one.
    // Otherwise an earlier 0 would remain and `checkRoomCount` would keep refusing.
    Object.assign(this.rate, rate?.available ? { roomCount: undefined, ...rate } : { roomCount: 0 });
  }

  /** The first mistake in the form, as a text for the user. */
  problem(): string | undefined {
    const guests = this.customerList.length;
    const isComplete = guests > 0 && guests === this.people.list.length;
    return emailProblem(this.contactEmail, { required: true }) ?? (isComplete ? undefined : '请确认出差人信息');
  }

  /** Whether enough rooms are left for all guests. True if the number of rooms is unknown. */
  checkRoomCount(): boolean {
    // An unknown count and '10+' both become NaN, and a comparison with NaN is false, so the
    // negation gives true. With 2 rooms and 3 guests, 2 < 3 holds and the result is false.
    return !(Number(this.rate.roomCount ?? NaN) < this.customerList.length);
  }

  orderParam(premiumReason: OverSpends): HotelOrderRequest {
    const { hotelInfoParams, orderOptions, tripId, detailId } = this.params;
    const { hotelId, placeId, timezone, checkInDate, checkOutDate, hotelRoom, contact } = hotelInfoParams;
    // The hours below are set on the clock of the hotel's time zone, so 23:59:59 ends the check-in
    // day there, wherever the user's device is.
    const day = inZone(checkInDate, timezone);
    return {
      hotelId,
      placeId,
      checkInDate,
      checkOutDate,
      roomCount: this.customerList.length,
      hint: this.rate.hint ?? '',
      roomTypeId: hotelRoom.roomTypeId,
      roomTypeProductId: this.rate.roomProductTypeId,
      customers: this.customerList,
      contact: customer('', contact.name, contact.mobile, this.contactEmail),
      arrivalTime: day.hour(14).toDate(),
      lateTime: day.hour(23).minute(59).second(59).toDate(),
      companyId: '',
      bookingUserId: '',
      supplierName: '',
      contractId: '',
      orderOptions,
      ...premiumReason,
      tripId: tripId ?? '',
      tripDetailId: detailId ?? '',
    };
  }
}

/**
 * Missing values become empty strings, so each customer has the same fields. The contact is built
 * here too, with an empty id and, unlike the guests, an e-mail address.
 */
function customer(id?: string, name?: string, phone?: string, customerEmail = ''): HotelOrderCustomer {
  const known = { customerId: id ?? '', customerName: name ?? '', customerPhone: phone ?? '', customerEmail };
  return { ...known, department: '', certType: '', certNumber: '' };
}
