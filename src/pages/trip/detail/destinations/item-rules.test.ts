import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailSubsidy } from '@models/trip/trip-detail-subsidy';
import { EOrderStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { type Time, inZone } from '@shared/dates';
import { allowanceOf, invoiceButtonOf, periodOf } from './item-rules';

const { HOTEL, SUBSIDY, SPECIAL_APPROVE } = ETripType;

// Each text names four buttons: for a hotel stay without and with invoices, then for an allowance without and with
// invoices.
it.each<[keyof typeof ETripDetailStatus, string]>([
  ['WAIT_UPLOAD', 'upload upload upload upload'],
  ['WAIT_COMMIT', 'watched watched - watched'],
  ['AUDITING', 'watched watched - watched'],
  ['COMPLETE', 'view view - view'],
  ['NO_BUDGET', 'view view - view'],
  ['AUDIT_NOT_PASS', '- failed - failed'],
  ['CANCEL', '- - - -'],
  ['EXECUTABLE', '- - - -'],
])('shows the right invoice buttons for an item in the state %s', (state, expected) => {
  const detail = { status: ETripDetailStatus[state], reserveStatus: EOrderStatus.DEAL_DONE, display: true };
  const buttons = ([HOTEL, SUBSIDY] as const).flatMap((type) =>
    [0, 1].map((total) => invoiceButtonOf({ ...detail, type }, total) ?? '-'),
  );
  expect(buttons.join(' ')).toBe(expected);

  const without = [
    { type: HOTEL, reserveStatus: EOrderStatus.SUCCESS },
    { type: HOTEL, reserveStatus: EOrderStatus.ENDORSEMENT_SUCCESS },
    { type: SUBSIDY, display: false },
    { type: SPECIAL_APPROVE },
  ] as const;
  expect(without.flatMap((other) => invoiceButtonOf({ ...detail, ...other }, 1) ?? [])).toEqual([]);
});

it.each([
  [new Date('2030-03-03T08:00:00+08:00'), undefined, '03月01日 - 03月03日 2天'],
  [new Date('2030-03-01T23:30:00+08:00'), 0, '03月01日 - 03月01日 1天'],
  [new Date('2030-03-03T08:00:00+08:00'), 3, '03月01日 - 03月03日 3天'],
  [null, undefined, '03月01日 -  1天'],
])('counts the days of a stay that ends %s', (checkOutDate, duringDays, text) => {
  const stay = { type: HOTEL, checkInDate: new Date('2030-03-01T23:00:00+08:00'), checkOutDate, duringDays };
  expect(periodOf(stay as TripDetailHotel)).toBe(text);
});

it.each([
  [{ id: 7, name: '餐补', subsidyDay: 3, noSubsidyDaysType: 1 }, 2, { name: '餐补', daily: 100, skipsWeekends: true }],
  [{ id: 7, name: '餐补', subsidyDay: 0, noSubsidyDaysType: 2 }, 2, { name: '餐补', daily: 150, skipsWeekends: false }],
  [{ id: 8, name: '车补', subsidyDay: 3 }, 0, { name: undefined, daily: 300, skipsWeekends: false }],
])('divides an allowance with the template %o among %i travellers', (template, travellers, expected) => {
  const detail = {
    subsidyTemplateId: '7',
    budget: 600,
    startDateTime: new Date('2030-03-01T00:00:00+08:00'),
    endDateTime: new Date('2030-03-03T00:00:00+08:00'),
    budgetInfo: JSON.stringify({ templates: [template] }),
  };
  expect(allowanceOf(detail as TripDetailSubsidy, travellers)).toEqual(expected);
});

it('divides an allowance abroad by the days in that time zone', () => {
  // 2030-03-01 18:00 in New York is already March 2 in China.
  const times = { startDateTime: '2030-03-01T18:00:00-05:00', endDateTime: '2030-03-03T09:00:00-05:00' };
  const there = (time: Time) => inZone(time, 'America/New_York');
  expect(allowanceOf({ budget: 600, ...times } as never as TripDetailSubsidy, 1, there).daily).toBe(300);
});
