/*
 * Holds the state and rules of a train booking: the fare, the e-mail address, the check of the
 * input and the request for the server. Passengers and prices are computed from the current list
 * of travellers on each read, so they follow its changes. Call `problem()` before
 * `createOrderData()`, which doesn't check anything itself.
 */
import { multiplyMoney } from '@shared/money';
import { type BookingSearchParams } from '../../core/booking-search';
import { type ChosenTravellers } from '../../core/chosen-travellers';
import { type PriceBreakdown } from '../../core/prices';
import { type BookingTraveller, type Passenger } from '../../core/traveller';
import {
  type OverSpends,
  emailProblem,
  haveDocuments,
  orderContactOf,
  orderPassengerOf,
  formatTravellers,
} from '../../form';
import { type TmcSeat, type TrainItem } from '../train';

export interface TrainDetailParams extends Pick<
  BookingSearchParams,
  'searchObj' | 'travellerNote' | 'contact' | 'orderOptions' | 'tripId' | 'detailId'
> {
  trainDetail: TrainItem;
  seatDetail: TmcSeat;
  travellerList: BookingTraveller[];
}

/**
 * Derived from the method's result, so a change to the object built there changes the request type
 * as well.
 */
export type TrainOrderRequest = ReturnType<TrainForm['createOrderData']>;

/** Empty, because passengers get their tickets at the station. */
const mailRecipient = { receiverName: '', address: '', ccountryCode: '', postCode: '', phoneNumber: '', placeIds: [] };

export class TrainForm {
  private readonly fare: number;

  constructor(
    private readonly params: TrainDetailParams,
    private readonly people: Pick<ChosenTravellers, 'list'>,
  ) {
    // The price may be a text such as '1000.2'. It is converted once, and the totals and the order
    // all use this number.
    this.fare = Number(params.seatDetail.seatInfo.price.value);
  }

  get email(): string {
    return this.params.contact.typedEmail ?? '';
  }

  set email(address: string) {
    // Stored in the contact object rather than in the form, so another form that is given the same
    // object starts with this address.
    this.params.contact.typedEmail = address;
  }

  /**
   * Can be shorter than `people.list`, because travellers without documents are left out.
   */
  get passengerInfoList(): Passenger[] {
    return formatTravellers(this.people.list);
  }

  get total(): number {
    return multiplyMoney(this.fare, this.people.list.length);
  }

  get breakdown(): PriceBreakdown {
    // Counts passengers, not travellers. With three travellers, one of them without documents, and
    // a fare of 1000.2, `payPrice` is 2000.4 but `total` is 3000.6.
    const peopleNum = this.passengerInfoList.length;
    const priceDetail = { ticketPrice: this.fare, peopleNum, payPrice: multiplyMoney(this.fare, peopleNum) };
    return { priceType: 0, tripType: 'train', priceDetail };
  }

  /**
   * The first mistake in the form, as a text for the user. The order would leave out travellers without a document,
   * although `total` includes them.
   */
  problem(): string | undefined {
    const passengers = this.passengerInfoList;
    // Catches travellers that were dropped for lack of documents; otherwise the user would confirm
    // a total for three and order for two.
    const areAll = passengers.length === this.people.list.length;
    if (!areAll || !haveDocuments(passengers) || passengers.some(({ fullName }) => !fullName))
      return '请确认出差人信息';
    return emailProblem(this.email);
  }

  /**
   * Without `orderOptions` the key is left out altogether, whereas a missing trip is sent as empty
   * texts. The times are sent in UTC.
   */
  createOrderData(premiumReason: OverSpends) {
    const { trainDetail: train, seatDetail: seat, searchObj, contact, orderOptions, tripId, detailId } = this.params;
    // An empty phone number makes the name empty too, so a name is never sent alone.
    const contactInfo = orderContactOf(contact.mobile && contact.name, contact.mobile, this.email);
    return {
      orderModle: 'order',
      tripId: tripId ?? '',
      tripDetailId: detailId ?? '',
      ...(orderOptions && { orderOptions }),
      ...premiumReason,

      passengers: this.passengerInfoList.map((passenger) => orderPassengerOf(passenger)),
      recipient: { contactInfo, mailRecipient },

      trainNo: train.trainNo,
      departureplaceCode: searchObj.departCity?.id ?? '',
      departurePlace: train.departurePlace.placeChineseName,
      departureStation: train.departureStation,
      departureTime: train.departureTime.toISOString(),
      arrivalplaceCode: searchObj.arriveCity.id,
      arrivalPlace: train.arrivalPlace.placeChineseName,
      arrivalStation: train.arrivalStation,
      arrivalTime: train.arrivalTime.toISOString(),
      durationTime: train.durationTime,
      designationName: '',
      designationChineseName: '',

      supplierName: seat.tmc,
      contractNo: seat.contactNo ?? '',
      hint: seat.seatInfo.orderHint ?? '',
      seatType: seat.seatInfo.seatType,
      ticketPrice: this.fare,
    };
  }
}
