/*
 * Offers the hotel information page in the workshop, with details loaded for a sample stay of two
 * nights that begins in three days.
 */
import { inject } from '@angular/core';
import { daysFromToday } from '@shared/dates';
import { line } from '@workshop/line';
import { HotelReserveService } from './client/hotel-reserve.service';
import { hotelInformationPage } from './pages';

/** The second hotel in 北京 on the local server. */
async function sampleHotel() {
  const stay = { fromDate: daysFromToday(3).toDate(), toDate: daysFromToday(5).toDate() };
  // `inject()` has to run before the first `await`, while the injection context still exists.
  const hotelDetail = await inject(HotelReserveService).getHotelDetail({
    ...stay,
    hotelId: '2038349-2',
    companyId: '',
  });
  return { index: 0, hotelDetail: hotelDetail! };
}

export const lines = [line('酒店介绍、图片和交通', hotelInformationPage, { params: sampleHotel })];
