/*
 * Holds the flights of a search and supplies what `TrafficResults` needs for them: how to find,
 * filter and sort them. `find` also collects the airline names, so that the filter can offer them.
 */
import { inject } from '@angular/core';
import { limitOf } from '../../core/results/filter-policy';
import { ETrafficSort, TrafficResults, isWithin } from '../../core/results/traffic-results';
import { type PlaneItem } from '../plane-records';
import { type PlaneQuery, PlaneReserveService } from '../service/plane-reserve.service';

/**
 * The airline of the first segment stands for the whole flight. The name is empty if the reply had
 * none.
 */
const airlineOf = ({ segments }: PlaneItem) => segments[0].airline.chineseName;

/** Create this object in an injection context. `query` is called for each search. */
export class PlaneResults extends TrafficResults<PlaneItem> {
  /** The airlines for the filter, from all searches so far. */
  airCompany: string[] = [];

  protected readonly sortKeys = {
    [ETrafficSort.DURATION]: (flight: PlaneItem) => flight.intervalTime,
    [ETrafficSort.DEPARTURE]: (flight: PlaneItem) => flight.depDateTime.valueOf(),
    [ETrafficSort.ARRIVAL]: (flight: PlaneItem) => flight.arrDateTime.valueOf(),
    // An empty price becomes 0, so flights without a price sort before all flights with one.
    [ETrafficSort.PRICE]: (flight: PlaneItem) => Number(flight.prices),
  };

  private readonly planes = inject(PlaneReserveService);

  constructor(private readonly query: () => PlaneQuery) {
    super();
  }

  protected async find(): Promise<PlaneItem[]> {
    const flights = await this.planes.getPlaneList(this.query());
    // The Set drops duplicates and keeps the order of first appearance: 东航 and 国航 followed by a
    // search with 南航 give all three in that order. Empty names are left out.
    this.airCompany = [...new Set([...this.airCompany, ...flights.map(airlineOf).filter(Boolean)])];
    return flights;
  }

  protected filter(all: readonly PlaneItem[]): PlaneItem[] {
    // Only the first entry counts. '2' removes flights with several segments, '3' removes code
    // shares, and another value removes nothing.
    const share = limitOf(this.filterPolicy, 'share')?.[0];
    const times = limitOf(this.filterPolicy, 'planeTime');
    const airlines = limitOf(this.filterPolicy, 'airCompany');
    return all.filter(
      (flight) =>
        !(share === '2' && flight.multipleSegments) &&
        !(share === '3' && flight.codeShare) &&
        (!times || isWithin(flight.depDateTime, times)) &&
        (!airlines || airlines.includes(airlineOf(flight))),
    );
  }
}
