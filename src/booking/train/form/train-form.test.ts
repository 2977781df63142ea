/*
 * Checks `TrainForm` without a page or a server: which mistake it reports first, whom it counts in
 * its prices, and what it puts into the order. The helpers build a valid form, and each test
 * changes just the part it is about.
 */
import { ECertificateType, ETrainSeatType, ITravelerTypeType } from '../../core/booking.enums';
import { type BookingTraveller, type TravellerCertificate } from '../../core/traveller';
import { type TrainDetailParams, TrainForm } from './train-form';

const { ID, PASSPORT } = ECertificateType;

/**
 * Makes a traveller whose only document is stored under `ID`, even if `changes` gives the document
 * another type.
 */
function traveller(changes: Partial<TravellerCertificate> = {}, itravelerType?: ITravelerTypeType): BookingTraveller {
  const document = { staffId: 'lin', fullName: '林晓舟', mobile: '138', idNo: '3301', certificateType: ID, ...changes };
  return { lastCheckType: ID, CertificatesObj: { [ID]: document }, itravelerType };
}

/**
 * `more` replaces whole parameters. A test that passes `contact` has to give both the name and the
 * phone number.
 */
const formOf = (list: BookingTraveller[], more: Partial<TrainDetailParams> = {}) => {
  const params: TrainDetailParams = {
    travellerList: list,
    searchObj: {
      departCity: { id: 'hz', name: '杭州市' },
      arriveCity: { id: 'bj', name: '北京市' },
      date: '2026-03-05',
    },
    contact: { name: '周明轩', mobile: '139' },
    trainDetail: {
      ...{ trainNo: 'G32', durationTime: 16200, toggle: true, tmcsNum: 1, lowstPrice: 1, tmcSeats: [] },
      ...{ departurePlace: { placeChineseName: '杭州' }, departureStation: '杭州东' },
      ...{ arrivalPlace: { placeChineseName: '北京' }, arrivalStation: '北京南' },
      ...{ departureTime: new Date('2026-03-05T07:30+08:00'), arrivalTime: new Date('2026-03-05T12:00+08:00') },
    },
    seatDetail: {
      ...{ tmc: 'meiya', tmcLogo: '', contactNo: 'C7' },
      seatInfo: { seatType: ETrainSeatType.FIRST_SEAT, price: { value: '1000.2' }, seatCount: 'A', orderHint: 'h' },
    },
    ...more,
  };
  // The form needs nothing but `list` from the travellers, so a plain object will do.
  return new TrainForm(params, { list });
};

const noReason = { overSpendsDesc: '', overSpendsType: 'ID' } as const;
/**
 * Sets the type to undefined explicitly, which overrides the `ID` that `traveller` fills in.
 */
const untyped = { certificateType: undefined };

// The columns are the title, the travellers, the e-mail address and the expected problem. Rows
// that have mistakes in both parts expect the text about travellers, because those are checked
// first. Without travellers, both lengths are 0 and no name is missing, so it is `haveDocuments`
// that has to refuse the empty list.
it.each<[string, BookingTraveller[], string, string | undefined]>([
  ['everything is filled in', [traveller(), traveller()], 'lin@yunling.cn', undefined],
  ['there are no travellers', [], '', '请确认出差人信息'],
  ['a document number and the e-mail address are wrong', [traveller({ idNo: '' })], 'x', '请确认出差人信息'],
  ['a name is missing', [traveller({ fullName: '' })], '', '请确认出差人信息'],
  ['a traveller has no documents', [traveller(), { lastCheckType: ID }], '', '请确认出差人信息'],
  ['the document of a member of staff has no type', [traveller(), traveller(untyped)], '', '请确认出差人信息'],
  [
    'the document of an external contact has no type',
    [traveller(untyped, ITravelerTypeType.EXTERNAL_TRAVELER)],
    '',
    '请确认出差人信息',
  ],
  ['the e-mail address has a hyphen', [traveller()], 'lin@yun-ling.cn', '请确认联系人邮箱'],
])('checks the form if %s', (_, travellers, email, problem) => {
  // `Object.assign` runs the `email` setter, so the address ends up in the contact as it does when
  // the user types it.
  expect(Object.assign(formOf(travellers), { email }).problem()).toBe(problem);
});

it('counts all travellers in the total, but only those with documents in the price details', () => {
  // The third traveller has no `CertificatesObj`, so no passenger is made from it.
  const form = formOf([traveller(), traveller(), { lastCheckType: ID }]);
  // Three travellers at 1000.2 make 3000.6, while the two with documents make 2000.4 below.
  expect(form.total).toBe(3000.6);
  expect(form.breakdown.priceDetail).toEqual({ ticketPrice: 1000.2, peopleNum: 2, payPrice: 2000.4 });
});

it('sends the document that was saved last', () => {
  const orderOptions = { organizeType: 'PROJECT', organizeId: 'p', causeType: '拜访', cause: '' } as const;
  // The helper files each document under `ID`, so the passport is taken from there and put under
  // its own type below.
  const passport = traveller({ certificateType: PASSPORT, idNo: 'E123' }).CertificatesObj![ID];
  const { CertificatesObj } = traveller();
  // Both documents are present; `lastCheckType` decides that the passport is sent.
  const lin = { lastCheckType: PASSPORT, CertificatesObj: { ...CertificatesObj, [PASSPORT]: passport } };
  const form = formOf([lin], { tripId: 'trip', detailId: 'item', orderOptions });
  form.email = 'lin@yunling.cn';
  const unused = { transliteration: '', localeCode: '' };
  // The departure at 07:30 in UTC+8 becomes 23:30 UTC on the day before. The code `hz` comes from
  // the search, but the place name comes from the train, so it is 杭州 and not 杭州市.
  expect(form.createOrderData({ overSpendsDesc: '陪同客户', overSpendsType: 'DESCRIPTION' })).toEqual({
    ...{ hint: 'h', contractNo: 'C7', supplierName: 'meiya', seatType: 2, ticketPrice: 1000.2, orderModle: 'order' },
    ...{ departureplaceCode: 'hz', departurePlace: '杭州', departureStation: '杭州东', trainNo: 'G32' },
    ...{ arrivalplaceCode: 'bj', arrivalPlace: '北京', arrivalStation: '北京南', durationTime: 16200 },
    ...{ departureTime: '2026-03-04T23:30:00.000Z', arrivalTime: '2026-03-05T04:00:00.000Z' },
    ...{ tripId: 'trip', tripDetailId: 'item', orderOptions, designationName: '', designationChineseName: '' },
    ...{ overSpendsDesc: '陪同客户', overSpendsType: 'DESCRIPTION' },
    passengers: [
      {
        ...{ passengerId: 'lin', passengerName: '林晓舟', passengerPhone: '138', passengerType: 'ADULT', ticketNo: '' },
        ...{ licenseType: 'PASSPORT', licenseNo: 'E123', licenseName: '林晓舟', ...unused },
      },
    ],
    recipient: {
      contactInfo: {
        ...{ name: '周明轩', phone: '139', email: 'lin@yunling.cn' },
        ...{ qq: '', facebookId: '', twitterId: '', wechatId: '', ...unused },
      },
      mailRecipient: { receiverName: '', address: '', ccountryCode: '', postCode: '', phoneNumber: '', placeIds: [] },
    },
  });
});

it('sends empty texts without a trip, and for a contact person without a phone number', () => {
  // The contact has a name, but it is expected to be empty, because the form drops the name when
  // the phone number is missing.
  const order = formOf([traveller()], { contact: { name: '周明轩', mobile: '' } }).createOrderData(noReason);
  expect(order).toMatchObject({ tripId: '', tripDetailId: '', recipient: { contactInfo: { name: '', phone: '' } } });
});
