import { Injectable, inject } from '@angular/core';
import { BookingPeopleService } from '@app/packages/booking-callbacks/booking-people.service';
import { BookingFormatService } from '@app/packages/booking-format.service';
import { type BookingCity, type BookingSearchParams, travellersOf } from '@app/packages/entry-services';
import { ModelsService } from '@models/models.service';
import { type Place } from '@models/place/place';
import { type Staff } from '@models/staff/staff';
import { type AnyTripDetail, type DetailBudget } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { asRecord } from '@shared/as-record';
import { type Time, formatDate } from '@shared/dates';
import { localDates } from '../approved-trip/trip-dates';
import { HomeBookingService } from './home-booking.service';

/** The values that the user has entered in the quick search. */
export interface SearchForm {
  staff: Staff;
  currentTrip?: AnyTripDetail;
  origin?: Place | BookingCity;
  destination?: Place | BookingCity;
  leaveDate: Time;
  arrivalDate: Time;
}

const day = 'YYYY-MM-DD';

/** Creates the search parameters for the booking pages, or a message for the user if a value is missing or wrong. */
@Injectable({ providedIn: 'root' })
export class SearchBuilder {
  private readonly requests = inject(HomeBookingService);
  private readonly models = inject(ModelsService);
  private readonly people = inject(BookingPeopleService);
  private readonly format = inject(BookingFormatService);

  async build(form: SearchForm, type: EBudgetInfoType): Promise<BookingSearchParams | string> {
    const isHotel = type === EBudgetInfoType.HOTEL;
    const [travellers, orderOptions, own] = await Promise.all([
      isHotel ? { travellerIds: [form.staff.id] } : this.getTravellers(form),
      this.getOrderOptions(form),
      isHotel ? this.getStay(form) : this.getJourney(form),
    ]);
    if (typeof own === 'string') return own;

    const { staff, currentTrip: trip } = form;
    return {
      ...own,
      ...travellers,
      contact: { name: staff.name, mobile: staff.mobile, companyId: staff.companyId },
      tripId: trip?.tripPlanId ?? '',
      [type === EBudgetInfoType.FLIGHT ? 'tripDetailId' : 'detailId']: trip?.id ?? '',
      tripType: trip?.type ?? '',
      orderOptions,
    };
  }

  private async getTravellers({ staff }: SearchForm) {
    return { travellerList: await travellersOf([staff.id], this.people) };
  }

  private async getJourney({ origin, destination, currentTrip, leaveDate }: SearchForm) {
    const trip = currentTrip as TripDetailTraffic | undefined;
    const codes = origin && destination ? [origin.id, destination.id] : [trip?.deptCity, trip?.arrivalCity];
    const [departCity, arriveCity] = await Promise.all(codes.map((code) => this.format.formatToBookingCity(code)));
    if (!departCity || !arriveCity) return '出发地/目的地不可为空';
    if (departCity.id === arriveCity.id) return '出发地与目的地不能相同';
    if (!leaveDate) return '请选择出发日期';
    return { searchObj: { departCity, arriveCity, date: formatDate(leaveDate, day) } };
  }

  private async getStay({ origin, currentTrip, leaveDate, arrivalDate }: SearchForm) {
    const trip = currentTrip as TripDetailHotel | undefined;
    const arriveCity = await this.format.formatToBookingCity(origin?.id ?? trip?.city);
    if (!arriveCity) return '住宿地不可为空';
    if (!leaveDate || !arrivalDate) return '请选择入住和离店日期';

    const near = asRecord<DetailBudget>(trip?.budgetInfo)?.selectAddress;
    const { selectName: name = null, latitude = null, longitude = null } = near?.selectName ? near : {};
    const planned = trip ? localDates(trip, [arriveCity]).map((time) => formatDate(time, day)) : [];
    return {
      ...(planned[0] && planned[1] && { plannedStay: { inDate: planned[0], outDate: planned[1] } }),
      searchObj: { arriveCity, inDate: formatDate(leaveDate, day), outDate: formatDate(arrivalDate, day) },
      landmark: { latitude, longitude, name },
    };
  }

  /** The trip's cost centre pays, or without a trip the company's default. */
  private async getOrderOptions({ staff, currentTrip }: SearchForm) {
    const [plan, usual] = await Promise.all([
      currentTrip && this.models.tripPlan.get(currentTrip.tripPlanId),
      this.requests.getDefaultCostCenter(staff.companyId),
    ]);
    const costCenterId = (plan ? plan.newCostCenterId : usual?.id) ?? '';
    return { organizeType: '', organizeId: '', causeType: '', cause: '', costCenterId } as const;
  }
}
