/*
 * Holds what the user enters for a flight order and derives everything else from it: passengers,
 * prices, the texts of the flight, the first mistake and the request. The getters compute their
 * values from the parameters and the chosen travellers on each read, so there is no copy to keep
 * up to date. `isChange` decides whether the passengers come from the old ticket or from the
 * chosen travellers. Call `problem()` before `createData()`, which doesn't check the form itself.
 */
import { multiplyMoney, sumMoney } from '@shared/money';
import { type ChosenTravellers } from '../../core/chosen-travellers';
import { type PlaneFlightDetail, type PlaneLine } from '../../core/plane-line';
import { type PriceBreakdown } from '../../core/prices';
import { type Passenger } from '../../core/traveller';
import {
  type OverSpends,
  emailProblem,
  haveDocuments,
  orderContactOf,
  orderPassengerOf,
  formatTravellers,
} from '../../form';
import { type ChangedPassenger, type PlaneDetailParams } from '../plane-params';
import { arrivalOf, sizeOf, transferOf } from '../plane-records';

/**
 * Follows the return type of `createData`, so a field added there becomes part of the request type
 * at once.
 */
export type FlightOrderRequest = ReturnType<PlaneForm['createData']>;

export class PlaneForm {
  /** Only the booking service knows the fee for a change. */
  readonly costNote = '以支付页金额为准';
  agree = true;
  readonly isChange: boolean;
  /** Holds the one passenger of the ticket that the user changes. Not used for a new booking. */
  private readonly ofTicket: Passenger[];
  /**
   * This is the caller's own object if the parameters have a contact, so a typed address is
   * written into the parameters and outlives this form. Without a contact, a new object holds the
   * address.
   */
  private readonly contact: NonNullable<PlaneDetailParams['contact']>;

  constructor(
    private readonly params: PlaneDetailParams,
    private readonly people: Pick<ChosenTravellers, 'list'>,
  ) {
    const { originalId, travellerList = [], ticketNo } = params;
    // An empty `originalId` counts as a new booking, like a missing one.
    this.isChange = !!originalId;
    this.contact = params.contact ?? {};
    this.ofTicket = (travellerList as ChangedPassenger[]).map((passenger) => passengerOfTicket(passenger, ticketNo));
  }

  get email(): string {
    return this.contact.typedEmail ?? '';
  }

  set email(address: string) {
    this.contact.typedEmail = address;
  }

  /**
   * For a change, each read returns the same objects, built once in the constructor. For a new
   * booking, the list is formatted again on each read, so don't rely on edits to its items.
   */
  get passengerInfoList(): Passenger[] {
    return this.isChange ? this.ofTicket : formatTravellers(this.people.list);
  }

  get total(): number {
    return multiplyMoney(this.params.cabinDetail.totalPrice, this.passengerInfoList.length);
  }

  /** If the user changes a ticket, the price is for one person. */
  get breakdown(): PriceBreakdown {
    const { cabinDetail } = this.params;
    // A change always counts one person. For a new booking, three travellers give 3, and an empty
    // list gives 1, so the breakdown then shows the price of one ticket, whereas `total`
    // multiplies by 0.
    const peopleNum = (!this.isChange && this.people.list.length) || 1;
    const payPrice = multiplyMoney(cabinDetail.totalPrice, peopleNum);
    const priceDetail = { ticketPrice: Number(cabinDetail.ticketPrice), tax: this.tax, peopleNum, payPrice };
    const ofChange = { totalLabel: '新票价', note: `改签费用${this.costNote}` };
    // Spreading false adds nothing, so a new booking gets neither the other label nor the note.
    return { priceType: 0, tripType: 'plane', priceDetail, ...(this.isChange && ofChange) };
  }

  get airlineText(): string {
    const { airlineName, flightNo, aircraft, cabinName, cabinCode } = this.flightDetail;
    // The parts bring their own spaces, hence the empty separator. For example, a flight without a
    // stop gives "国航CA1 I 333(宽) I 经济舱/Y".
    return [
      `${airlineName}${flightNo}`,
      this.params.planeDetail.stopNumber > 0 && ' 经停',
      aircraft.code && ` I ${aircraft.code}`,
      sizeOf(aircraft),
      cabinCode && ` I ${cabinName}/${cabinCode}`,
    ]
      .filter(Boolean)
      .join('');
  }

  /**
   * The departure comes from the first segment and the arrival from `arrivalOf`, so 杭州–武汉–北京 is
   * shown as 杭州 to 北京.
   */
  get line(): PlaneLine {
    const { planeDetail } = this.params;
    return {
      ...this.airports,
      departureName: planeDetail.segments[0].departurePlace.cityChineseName,
      arrivalName: arrivalOf(planeDetail).cityChineseName,
      departureTime: planeDetail.depDateTime,
      arrivalTime: planeDetail.arrDateTime,
      stopNumber: planeDetail.stopNumber,
      flightDetail: this.flightDetail,
    };
  }

  /** The first mistake in the form, as a text for the user. */
  problem(): string | undefined {
    // The order of the checks decides which message the user sees, and the tests rely on it. An
    // empty list must be caught by the documents check, because the comparison of phone numbers
    // would let it pass (0 is not less than 0).
    const passengers = this.passengerInfoList;
    if (!haveDocuments(passengers)) return '请输入出差人证件号信息';
    // One comparison finds both mistakes. Two passengers with '131' leave one number for two
    // people, and a single passenger with an empty number leaves none for one.
    const mobiles = new Set(passengers.map(({ mobile }) => mobile).filter(Boolean));
    if (mobiles.size < passengers.length) return '乘机人手机号不能重复且不能为空';
    if (!this.agree) return '请同意条款';
    return emailProblem(this.email);
  }

  createData(premiumReason: OverSpends) {
    // `ids` collects the remaining parameters, among them the ids of the trip and the old order,
    // the ticket number and the reason for the change.
    const { planeDetail: flight, cabinDetail: cabin, searchObj, contact, orderOptions, ...ids } = this.params;
    const [{ airline, departurePlace }] = flight.segments;
    // Missing ids are sent as empty strings, while `changeReason` and `orderOptions` are left out
    // entirely when they don't apply. For a change, the contact's `phoneNumber` takes precedence
    // over `mobile`. The cities come from the search, but the airports come from the flight.
    // `toISOString` writes the times in UTC.
    return {
      tripId: ids.tripId ?? '',
      tripDetailId: ids.detailId ?? '',
      id: ids.originalId ?? '',
      orderType: this.isChange ? 'change' : 'order',
      ...(this.isChange && { changeReason: ids.changeReason ?? '' }),
      ...(orderOptions && { orderOptions }),
      ...premiumReason,

      passengers: this.passengerInfoList.map((passenger) => orderPassengerOf(passenger, ids.ticketNo ?? '')),
      contact: orderContactOf(contact?.name, (this.isChange && contact?.phoneNumber) || contact?.mobile, this.email),

      flightNo: flight.flightNo,
      airlineName: airline.chineseName,
      airlineCode: airline.code,
      orderMode: flight.orderMode,
      departureplace: searchObj.departCity?.name ?? '',
      departureplaceCode: searchObj.departCity?.id ?? '',
      arrivalplace: searchObj.arriveCity.name,
      arrivalplaceCode: searchObj.arriveCity.id,
      ...this.airports,
      deptAirportIata: departurePlace.airportIata,
      arrAirportIata: arrivalOf(flight).airportIata,
      departureTime: flight.depDateTime.toISOString(),
      arrivalTime: flight.arrDateTime.toISOString(),
      // JSON text, because the keys of an object would be converted to snake_case. The order list parses this text
      // again.
      flightDetail: JSON.stringify(this.flightDetail),

      supplierName: cabin.tmc,
      contractNo: cabin.contractNo,
      cabinHint: cabin.hint,
      cabinCode: cabin.cabinCode,
      cabinLevel: cabin.cabinName,
      ticketPrice: Number(cabin.ticketPrice),
      tax: this.tax,
      refundChangeInfo: cabin.infoChange,
    };
  }

  /**
   * A missing fee counts as 0: with 50 for 'MANTAINACE' and no 'FUEL', the result is 50.
   */
  private get tax(): number {
    const { price } = this.params.cabinDetail;
    return sumMoney([price['FUEL'], price['MANTAINACE']]);
  }

  /**
   * Used by `line` and `createData`, so the airports on the form and in the request are the same.
   */
  private get airports() {
    const { planeDetail } = this.params;
    const [from, to] = [planeDetail.segments[0].departurePlace, arrivalOf(planeDetail)];
    return {
      departurePlaceName: from.airportChineseName,
      departurePlaceTerminal: from.terminal,
      arrivalPlaceName: to.airportChineseName,
      arrivalPlaceTerminal: to.terminal,
    };
  }

  private get flightDetail(): PlaneFlightDetail {
    const { flightNo, codeShare, codeShareFlightNo, segments } = this.params.planeDetail;
    const { cabinCode, cabinName } = this.params.cabinDetail;
    // The airline and the aircraft are those of the first segment, even for a connecting flight.
    const [{ airline, aircraft }] = segments;
    return {
      ...{ airlineName: airline.chineseName, flightNo, aircraft, codeShare, codeShareFlightNo },
      ...{ cabinCode, cabinName, hasBreakfast: false },
      transferCity: transferOf(this.params.planeDetail),
    };
  }
}

/** Fields that are missing in the order stay undefined, so `problem()` reports them. */
function passengerOfTicket({ id, fullName, mobile, idNo, certificateType }: ChangedPassenger, ticketNo = '') {
  // The cast makes the compiler accept fields that may be undefined, so code that reads this
  // passenger can't rely on the type alone.
  return { id, fullName, mobile, idNo, certificateType, ticketNo, staffId: '' } as Passenger;
}
