/*
 * Searches for trains, gathers the station names for the filter, and narrows the result by
 * departure time, station and seat type. `find` fetches with the current query and adds to the two
 * station lists; `filter` works on the trains it is given and takes its limits from the inherited
 * `filterPolicy`. `sortKeys` gives the value to compare for each sort order.
 */
import { inject } from '@angular/core';
import { type JourneyQuery } from '../../core/booking-search';
import { limitOf } from '../../core/results/filter-policy';
import { ETrafficSort, TrafficResults, isWithin } from '../../core/results/traffic-results';
import { type TrainItem } from '../train';
import { TrainReserveService } from '../train-reserve.service';

/** Create this object in an injection context. `query` is called for each search. */
export class TrainResults extends TrafficResults<TrainItem> {
  /** The stations for the filter, from all searches so far. */
  startStation: string[] = [];
  destinationStation: string[] = [];

  protected readonly sortKeys = {
    [ETrafficSort.DURATION]: (train: TrainItem) => train.durationTime,
    [ETrafficSort.DEPARTURE]: (train: TrainItem) => train.departureTime.getTime(),
    [ETrafficSort.ARRIVAL]: (train: TrainItem) => train.arrivalTime.getTime(),
    [ETrafficSort.PRICE]: (train: TrainItem) => train.lowstPrice,
  };

  private readonly trains = inject(TrainReserveService);

  constructor(private readonly query: () => JourneyQuery) {
    super();
  }

  protected async find(): Promise<TrainItem[]> {
    const trains = await this.trains.getTrainList(this.query());
    // A `Set` keeps the order of insertion, so known stations stay in front and new ones follow
    // once: known [A, B] and trains from B and C give [A, B, C].
    const adding = (known: string[], end: 'departureStation' | 'arrivalStation') => [
      ...new Set([...known, ...trains.map((train) => train[end])]),
    ];
    this.startStation = adding(this.startStation, 'departureStation');
    this.destinationStation = adding(this.destinationStation, 'arrivalStation');
    return trains;
  }

  /** Returns copies, because the original trains must keep the seats that the filter hides. */
  protected filter(all: readonly TrainItem[]): TrainItem[] {
    const times = limitOf(this.filterPolicy, 'trainTime');
    // Without a limit for the key, `?? true` lets each value pass, whereas an empty list of limits
    // lets none pass. Values are compared as text, so a seat type of 3 matches '3'.
    const allows = (key: 'startStation' | 'destinationStation' | 'trainSeat', value: string | number) =>
      limitOf(this.filterPolicy, key)?.includes(String(value)) ?? true;
    // The seats must be narrowed before the last step, which drops a train that has no seat left
    // to show.
    return all
      .filter((train) => !times || isWithin(train.departureTime, times))
      .filter(
        (train) => allows('startStation', train.departureStation) && allows('destinationStation', train.arrivalStation),
      )
      .map((train) => ({
        ...train,
        tmcSeats: train.tmcSeats.filter(({ seatInfo }) => allows('trainSeat', seatInfo.seatType)),
      }))
      .filter(({ tmcSeats }) => tmcSeats.length);
  }
}
