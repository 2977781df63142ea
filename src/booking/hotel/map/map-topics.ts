import { topic } from '@shared/event-bus';
import { type CheckedFilter } from '../filter/filter-model';
import { type HotelSort } from '../search/hotel-request';

/** What was changed on the map, for the list to take over when the user comes back to it. */
export const mapSortChange = topic<HotelSort>('mapSortChange');
export const hotelMapBack = topic<{ isReset: boolean; filter: CheckedFilter[] }>('hotelMap:back');
