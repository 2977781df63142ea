import { type HotelSummary } from '../client/hotel';
import { type BookingFor } from '../detail/detail-params';
import { type FilterLists } from '../filter/filter-lists';
import { type CheckedFilter } from '../filter/filter-model';
import { type SearchSubject } from '../search/hotel-request';

/** `filters` is the same object as in the list of hotels, so both filter panels show the same choices. */
export interface HotelMapParams extends BookingFor, Pick<SearchSubject, 'landmark'> {
  landmarkArr: HotelSummary[];
  checkedFilters: CheckedFilter[];
  filters: FilterLists;
}
