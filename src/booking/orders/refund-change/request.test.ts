/*
 * Checks the pure functions that prepare a refund or a change: the request body, the data for the
 * success page, the reasons on offer and the texts on the page.
 */
import { EReserveStatus } from '../../core/order.enums';
import {
  type PlaneRequest,
  type TrainRequest,
  flightText,
  reasonsFor,
  refundBodyOf,
  refundInfoOf,
  shortReason,
} from './request';

/**
 * The contact has no phone number, yet the body has to contain the key `phone`.
 */
const train: TrainRequest = {
  tripType: 'train',
  changeType: 1,
  orderId: '7',
  contact: { name: '林晓舟' },
  passenger: [],
  tripId: '',
  tripDetailId: '',
  tripObj: { departCity: { time: null }, arriveCity: { time: null }, flightDetail: 'G20' },
  reserveDetail: { passengerCertNumber: '3301', supplierName: 'meiya', payPrice: 73.5 },
};

it('sends no reason for a train, and shows what was paid for it', () => {
  // `toStrictEqual` also rejects a key whose value is undefined, so `returnReason` has to be
  // absent altogether.
  expect(refundBodyOf(train, reasonsFor(train)[0])).toStrictEqual({
    orderNo: '7',
    contact: { name: '林晓舟', phone: '' },
    licenseNos: ['3301'],
    tripId: '',
    tripDetailId: '',
  });
  expect(refundInfoOf(train)).toMatchObject({ status: EReserveStatus.RETURN, price: 73.5, allPrice: 73.5 });
});

it('accepts health as a reason for a refund of a flight, but not for a change', () => {
  const [refund, change] = ([1, 0] as const).map((changeType) => {
    // Contains just the two fields that `reasonsFor` reads, hence the cast.
    const flight = { tripType: 'plane', changeType } as PlaneRequest;
    return reasonsFor(flight).some((reason) => reason.startsWith('健康原因'));
  });
  expect([refund, change]).toEqual([true, false]);
});

// Covers both sides of the limit: 19 characters stay as they are, and from 20 on the first 20 are
// followed by dots.
it.each([
  [19, '因'.repeat(19)],
  [20, `${'因'.repeat(20)}...`],
  [21, `${'因'.repeat(20)}...`],
])('shortens a reason of %i characters to %s', (length, kept) => {
  expect(shortReason('因'.repeat(length))).toBe(kept);
});

// Without codes, neither the separators nor the name of the cabin may remain.
it.each([
  [{ aircraft: { code: '321', shape: 'M' }, cabinName: '经济舱', cabinCode: 'Y' }, '国航CA1 I 321(中型) I 经济舱/Y'],
  [{ aircraft: { code: '', shape: '' }, cabinName: '经济舱', cabinCode: '' }, '国航CA1'],
])('describes a flight with %j as "%s"', (facts, text) => {
  expect(flightText({ airlineName: '国航', flightNo: 'CA1', ...facts })).toBe(text);
});
