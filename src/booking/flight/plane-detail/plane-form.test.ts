/*
 * Tests `PlaneForm` with sample flights and fares: the order in which mistakes are reported, the
 * prices, the request, and connecting flights. The helpers build a valid form by default, and each
 * case overrides only what it is about.
 */
import { ECertificateType, ITravelerTypeType } from '../../core/booking.enums';
import { type BookingTraveller, type TravellerCertificate } from '../../core/traveller';
import { type PlaneDetailParams } from '../plane-params';
import { formatPlaneCabin, formatPlaneList } from '../service/plane-formats';
import { cabin, flight, segment } from '../testing/sample-replies';
import { PlaneForm } from './plane-form';

const { PASSPORT } = ECertificateType;
const noReason = { overSpendsDesc: '', overSpendsType: 'ID' } as const;

/**
 * Derives the staff id from the phone number, so '133' gives 's133', which a later test expects as
 * `passengerId`. `more` is spread last, so a case can blank out a single field of the document.
 */
function traveller(mobile: string, more?: Partial<TravellerCertificate>): BookingTraveller {
  const passport = {
    staffId: `s${mobile}`,
    fullName: '林晓舟',
    mobile,
    idNo: 'E1',
    certificateType: PASSPORT,
    ...more,
  };
  return { lastCheckType: PASSPORT, CertificatesObj: { [PASSPORT]: passport } };
}

/**
 * The default fare is 950.20 plus a fee of 50, which makes 1000.20 for each person. The fare has
 * no fuel fee. Each call creates a new contact, so an e-mail address typed in one case can't reach
 * another.
 */
const formFor = (more?: Partial<PlaneDetailParams>, list = [traveller('131')]) =>
  new PlaneForm(
    {
      planeDetail: formatPlaneList([flight()])[0],
      cabinDetail: formatPlaneCabin([{ cabins: [cabin({ TICKET: '950.20', MANTAINACE: '50' })] }], [])[0],
      searchObj: { departCity: { id: '1', name: '杭州' }, arriveCity: { id: '2', name: '北京' } },
      contact: { name: '周明轩', mobile: '133' },
      ...more,
    },
    { list },
  );

// The third case also repeats a phone number, yet expects the message about documents, which fixes
// the order of those two checks.
it.each([
  ['nobody', [], '请输入出差人证件号信息'],
  ['a traveller whose documents are unknown', [{ lastCheckType: PASSPORT }], '请输入出差人证件号信息'],
  ['a document without a number', [traveller('131'), traveller('131', { idNo: '' })], '请输入出差人证件号信息'],
  [
    'an external contact without a type of document',
    [
      traveller('131'),
      { ...traveller('132', { certificateType: undefined }), itravelerType: ITravelerTypeType.EXTERNAL_TRAVELER },
    ],
    '请输入出差人证件号信息',
  ],
  ['two passengers with the same phone number', [traveller('131'), traveller('131')], '乘机人手机号不能重复且不能为空'],
  ['a passenger without a phone number', [traveller('')], '乘机人手机号不能重复且不能为空'],
  ['two valid passengers', [traveller('131'), traveller('132')], '请同意条款'],
])('checks the passengers before the terms and the e-mail address: %s', (_, travellers, problem) => {
  // The terms are refused and the address is bad in every case, so the last row shows that the
  // terms come before the e-mail address. Assigning `email` goes through the setter of the form.
  expect(Object.assign(formFor({}, travellers), { agree: false, email: '@' }).problem()).toBe(problem);
});

it('counts a missing fee as 0, and sends neither nulls nor the fields of a change', () => {
  const form = formFor(
    {},
    ['131', '132', '133'].map((mobile) => traveller(mobile)),
  );
  const order = form.createData(noReason);
  // Three passengers at 1000.20 each. The exact result matters, because plain floating-point
  // arithmetic can leave a tiny remainder.
  expect([form.total, form.breakdown.priceDetail?.payPrice]).toEqual([3000.6, 3000.6]);
  expect(order).toMatchObject({ tax: 50, ticketPrice: 950.2, id: '', tripId: '', cabinHint: '', orderType: 'order' });
  expect(order.passengers[2]).toMatchObject({ passengerId: 's133', licenseType: 'PASSPORT', ticketNo: '' });
  // Searches the whole request as text, so a null in a nested object fails the test as well.
  expect(JSON.stringify(order)).not.toMatch(/null|changeReason|orderOptions/);
  // The text is compared literally, so the order of the keys counts. A direct flight has no
  // `transferCity`, because `JSON.stringify` leaves out undefined values.
  expect(order.flightDetail).toBe(
    '{"airlineName":"国航","flightNo":"CA1","aircraft":{"code":"333","shape":"L"},"codeShare":false,' +
      '"codeShareFlightNo":"","cabinCode":"Y","cabinName":"经济舱","hasBreakfast":false}',
  );
});

// The city in the middle, 武汉, may appear only as the transfer, never as the place of arrival.
it('uses the last segment as the destination of a connecting flight, on the form and in the order', () => {
  const segments = [segment('杭州', '武汉'), segment('武汉', '北京')];
  const form = formFor({ planeDetail: formatPlaneList([flight({ multipleSegments: true, segments })])[0] });
  const airports = { departurePlaceName: '杭州机场', arrivalPlaceName: '北京机场' };
  expect(form.line).toMatchObject({ ...airports, arrivalName: '北京', flightDetail: { transferCity: '武汉' } });
  expect(form.createData(noReason)).toMatchObject({ ...airports, deptAirportIata: '杭州A', arrAirportIata: '北京A' });
});
