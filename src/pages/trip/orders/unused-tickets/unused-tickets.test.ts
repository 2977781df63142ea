import { type OrderInfoReply, informationOf, kindOf } from './order-information';
import { unusedTicketsOf } from './unused-tickets';

it('lists booked tickets, without changes and missing values', () => {
  const times = { depDate: '2019-03-05', depTime: '8:00', arrDate: '2019-03-05', arrTime: '10:30' };
  const shared = { airCompany: '国航', carrier: '深航', cnLevel: '经济舱', enLevel: 'Y', eat: true };
  expect(
    unusedTicketsOf([
      { ...times, orderNo: '1', orderType: 'change' },
      { ...times, ...shared, orderNo: '2', orderType: 'order' },
    ]),
  ).toEqual([{ orderNo: '2', when: '03月05日\u00a008:00至10:30', flight: '国航|共享', cabin: '经济舱/Y|有餐食' }]);
});

it('finds the kind of an order by its number', () => {
  expect(['1TB2TC', '1TC2', '1TR2'].map(kindOf)).toEqual([2, 0, 1]);
});

function orderFor(contactName: string, tickets: string) {
  const passengerList = [
    { passengerName: '张伟', certificateID: 'z', Mobile: '131' },
    { PassengerName: '林晓舟', CertificateID: 'l', Mobile: '132' },
  ];
  const times = {
    departureDate: '2019-03-05',
    departureTime: '08:00',
    arrivalDate: '2019-03-05',
    arrivalTime: '10:05',
  };
  const segmentList = [{ ...times, cabin: 3, stopItem: '西安|兰州' }];
  const data = { contactInfo: { contactName, mobile: '139' }, passengerList, segmentList };
  return informationOf({ tickets, flightOrderPriceVM: {}, data } as unknown as OrderInfoReply);
}

it('lists the contact first and only once, even if the contact is a passenger', () => {
  expect(orderFor('林晓舟', '[{"customerId":"l","ticketNo":"999-1"}]').passengerList).toEqual([
    { name: '林晓舟', identifyCode: 'l', mobile: '139', ticketNo: '999-1' },
    { name: '张伟', identifyCode: 'z', mobile: '131' },
  ]);
  expect(orderFor('周明轩', '').passengerList.map(({ identifyCode }) => identifyCode)).toEqual(['', 'z', 'l']);
});

it('shows the flight of the first segment', () => {
  expect(orderFor('林晓舟', '').tripDetail).toMatchObject({
    dueTime: '2小时5分',
    flightPriceInfoList: [{ cabin: '头等舱' }],
    stopItem: ['西安', '兰州'],
  });
});
