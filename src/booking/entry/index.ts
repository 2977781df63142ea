export { hotelDetailCancel } from './date-time/stay';
export { TravellBottomComponent } from './filter/travell-bottom.component';
