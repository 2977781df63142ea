import { topic } from '@shared/event-bus';
import { type CheckedFilter } from '../filter/filter-model';
import { type HotelSort } from '../search/hotel-request';

/**
 * Published when the user goes back from the map. The list of hotels then applies the sort order and filters of the
 * map.
 */
export const mapSortChange = topic<HotelSort>('mapSortChange');
export const hotelMapBack = topic<{ isReset: boolean; filter: CheckedFilter[] }>('hotelMap:back');
