import { type BookingTraveller, withoutDocument } from '../../core/traveller';
import { type HotelDetail, type HotelRateItem } from '../client/hotel';
import { formParams } from './form-params';
import { HotelForm } from './hotel-form';

const guests = (count: number) =>
  Array.from({ length: count }, (_, at) => withoutDocument({ id: `s${at}`, name: `客${at}`, mobile: `1${at}` }));

function formFor(
  travellerList: BookingTraveller[] | undefined,
  roomCount?: HotelRateItem['roomCount'],
  timezone?: string,
) {
  const nights = ['299.9', 300.2].map((value) => ({ dailayDate: '2031-03-05', dailayCurrencyWithTax: { value } }));
  const rate = { roomProductTypeId: 'p', roomProductName: '', roomCount, dailayHotelRoomInfo: nights };
  const room = { roomTypeId: 'r', roomName: '', items: [{ ...rate, roomProductTypeId: 'other' }, rate] };
  const hotel = { hotelId: 'h', checkInDate: '2031-03-05', checkOutDate: '2031-03-07' } as HotelDetail;
  const searchObj = { arriveCity: { id: '77', name: '北京', timezone } };
  const booking = { searchObj, travellerList, contact: { name: '林', mobile: '138' }, defaultTime: {} };
  const form = new HotelForm(formParams(booking, hotel, room, rate), { list: travellerList ?? [] });
  return Object.assign(form, { contactEmail: 'lin@example.com' });
}

it('orders a room for each traveller, even for travellers without a document', () => {
  const form = formFor(guests(3));
  const unused = { department: '', certType: '', certNumber: '' };
  expect([form.problem(), form.total]).toEqual([undefined, 1800.3]);
  expect(form.orderParam({ overSpendsDesc: '', overSpendsType: 'ID' })).toEqual({
    ...{ hotelId: 'h', placeId: '77', checkInDate: '2031-03-05', checkOutDate: '2031-03-07' },
    ...{ roomCount: 3, hint: '', roomTypeId: 'r', roomTypeProductId: 'p' },
    customers: [0, 1, 2].map((at) => ({
      ...{ customerId: `s${at}`, customerName: `客${at}`, customerPhone: `1${at}`, customerEmail: '' },
      ...unused,
    })),
    contact: { customerId: '', customerName: '林', customerPhone: '138', customerEmail: 'lin@example.com', ...unused },
    arrivalTime: new Date('2031-03-05T14:00:00+08:00'),
    lateTime: new Date('2031-03-05T23:59:59+08:00'),
    ...{ companyId: '', bookingUserId: '', supplierName: '', contractId: '', tripId: '', tripDetailId: '' },
    ...{ overSpendsDesc: '', overSpendsType: 'ID' },
  });
});

it("sends the guests' arrival time in the hotel's time zone", () => {
  const order = formFor(guests(1), 3, 'America/New_York').orderParam({ overSpendsDesc: '', overSpendsType: 'ID' });
  expect(order).toMatchObject({
    checkInDate: '2031-03-05',
    arrivalTime: new Date('2031-03-05T14:00:00-05:00'),
    lateTime: new Date('2031-03-05T23:59:59-05:00'),
  });
});

it('needs an e-mail address, travellers, and a name for each traveller', () => {
  expect(Object.assign(formFor(undefined), { contactEmail: '' }).problem()).toBe('请确认联系人邮箱');
  expect(formFor(undefined).problem()).toBe('请确认出差人信息');
  expect(formFor([...guests(1), { lastCheckType: 1 }]).problem()).toBe('请确认出差人信息');
});

it.each([
  ['10+', 12, true],
  [3, 3, true],
  ['2', 3, false],
  [0, 1, false],
  [undefined, 3, true],
])('with %s rooms left, %i guests can book: %s', (left, count, passes) => {
  expect(formFor(guests(count), left).checkRoomCount()).toBe(passes);
});

it.each<[string, Partial<HotelRateItem>[], number, number]>([
  ['has fewer rooms and another price', [{ available: true, roomCount: 1 }], 500, 1],
  ["isn't sold any more", [{ available: false, roomCount: 5 }], 500, 0],
  ['no longer exists', [], 600.1, 0],
])('the open form shows that a rate %s', (_, offers, price, left) => {
  const form = formFor(guests(1), 5);
  const nights = [{ dailayDate: '2031-03-05', dailayCurrencyWithTax: { value: 500 } }];
  const items = offers.map((each) => ({ ...form.rate, dailayHotelRoomInfo: nights, ...each }));
  form.renew({ hotelRooms: [{ roomTypeId: 'r', roomName: '', items }] });
  expect([form.total, form.roomsLeft, form.checkRoomCount()]).toEqual([price, `剩余${left}间`, left > 0]);
});
