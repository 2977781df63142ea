import { Injectable, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { getSession } from '@api/rpc/client';
import { CityService } from '@app/services/city.service';
import { isApprove, storedTrip, tripHistory } from '@app/services/trip-keys';
import { type Place } from '@models/place/place';
import { type TripDestination, type TripQuery } from '@models/trip/trip-query';
import { date, now } from '@shared/dates';
import {
  type DestinationDefine,
  type StoredTrip,
  type TripData,
  type TripDefine,
  asOnForm,
  defaultTrip,
  formatHistoryTrip,
  formatToTrip,
  isSameTrip,
  routeText,
} from './trip-define';

const historyLength = 2;

/** Stores the data of the trip application form until the user opens the form again. */
@Injectable({ providedIn: 'root' })
export class TripDraftService {
  private readonly cities = inject(CityService);

  /** A stored trip is restored only once. After that, the form starts empty. */
  restore(tripData?: TripData): StoredTrip {
    let trip = TripDefineFromJson(storedTrip.get());
    const hasExpired = date(trip.beginDate).diff(now(), 'day') < 0;
    trip = trip.regenerate && !hasExpired ? { ...trip, regenerate: false } : defaultTrip();
    if (tripData) trip = formatToTrip(tripData);
    if (isApprove.get()) {
      trip = defaultTrip();
      isApprove.set(false);
      getSession().travellerIds = [];
    }
    storedTrip.set(trip);
    return trip;
  }

  /**
   * Runs before the submission. If the submission fails, the next form starts with this trip. This must not happen after
   * a modification, because the next form would send a second trip.
   */
  keep(trip: TripDefine, isNew: boolean): void {
    if (isNew) storedTrip.set({ ...trip, regenerate: true });
    const others = tripHistory.get().filter((entry) => routeText(entry) !== routeText(trip));
    tripHistory.set([formatHistoryTrip(trip, 'storage'), ...others].slice(0, historyLength));
  }

  /** Deletes the stored trip after the server has accepted it, unless the user has begun another one. */
  forget(trip: TripDefine): void {
    if (isSameTrip(TripDefineFromJson(storedTrip.get()), trip)) storedTrip.set(defaultTrip());
  }

  /**
   * Stores the query of an earlier request, with which the form opens next time. The travellers are copied only if the
   * user is one of them. If a place can't be loaded, nothing is stored.
   */
  async saveForResubmit(query: TripQuery): Promise<void> {
    const { beginDate: _begin, endDate: _end, staffList = [], ...trip } = await this.queryToTrip(query);
    const session = getSession();
    const isTraveller = staffList.some((id) => id === session.staffId);
    isApprove.set(false);
    storedTrip.set({
      ...trip,
      projectName: query.projectName,
      staffList: isTraveller ? staffList : [],
      regenerate: true,
    });
    session.travellerIds = [];
  }

  async queryToTrip(query: TripQuery): Promise<StoredTrip> {
    const [destinationList, origin, goBackPlace] = await Promise.all([
      Promise.all(query.destinationPlacesInfo.map((stay) => this.toDestination(stay))),
      this.cities.fetchCityMap(query.originPlace),
      this.cities.fetchCityMap(query.goBackPlace),
    ]);
    const { approveUser, feeCollected, feeCollectedType, newCostCenterId, staffList, isRoundTrip: round } = query;
    const [first] = destinationList;
    return {
      ...defaultTrip(),
      ...(first && { beginDate: first.beginDate, endDate: first.endDate }),
      ...{ destinationList, origin, goBackPlace, round, staffList },
      ...{ approveUser, feeCollected, feeCollectedType, newCostCenterId },
    };
  }

  private async toDestination(stay: TripDestination): Promise<DestinationDefine> {
    // Some servers send the whole place here instead of its code.
    const given = stay.destinationPlace as Place | string | undefined;
    const code = typeof given === 'string' ? given : given?.id;
    const [destinationPlace, reasonTemplate] = await Promise.all([
      typeof code === 'string' ? this.cities.fetchCityMap(code) : (given as Place | undefined),
      ModelRegistry.reasonTemplate.get(stay.reasonTemplateId),
    ]);
    return {
      ...stay,
      destinationPlace,
      beginDate: asOnForm(stay.leaveDate ?? stay.latestArrivalDateTime, destinationPlace),
      endDate: asOnForm(stay.goBackDate ?? stay.earliestGoBackDateTime, destinationPlace),
      reason: stay.reason ?? '',
      reasonTemplate,
    };
  }
}

function TripDefineFromJson(stored: StoredTrip | undefined): StoredTrip {
  return Array.isArray(stored?.destinationList) ? stored : defaultTrip();
}
