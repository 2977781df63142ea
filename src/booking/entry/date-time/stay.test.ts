/*
 * Checks the limits that `Stay` derives from its parameters, and how a new check-in changes the
 * nights, the problem and the earliest check-out.
 */
import { Stay, type StayParams } from './stay';

const shown = { startDate: '2027-03-10', endDate: '2027-03-12' };
const days = ({ startMinDate, endMinDate, maxDate }: Stay) =>
  [startMinDate, endMinDate, maxDate].map((day) => day.date());

// In the last row, the check-in on the 10th is before the planned 13th, so the first check-out is
// the 11th and not the 13th.
test.each<[Partial<StayParams>, number[]]>([
  [{ changeInArea: 3, changeOutArea: 1, defaultStartDate: '', defaultEndDate: '' }, [7, 10, 13]],
  [{ defaultStartDate: '2027-03-08', defaultEndDate: '2027-03-20' }, [8, 8, 20]],
  [{ defaultEndDate: '2027-03-20', changeInArea: 1 }, [9, 10, 20]],
  [{ defaultStartDate: '2027-03-13', defaultEndDate: '2027-03-15', changeInArea: 3 }, [10, 11, 15]],
])('with %j, the first check-in, the first check-out and the last day are %j', (params, expected) => {
  expect(days(new Stay({ ...shown, ...params }))).toEqual(expected);
});

// Nights are counted by calendar days: from 23:30 on the 11th to the 12th is one night.
test.each([
  ['11T23:30', 1, undefined, 12],
  ['12T08:00', 0, '入住日期和离店日期不能相同', 13],
  ['13T00:00', -1, '离店日期要大于入住日期', 14],
])('a check-in on the %s gives %i nights', (day, nights, problem, earliestEnd) => {
  const stay = new Stay({ ...shown, changeOutArea: 1 });
  stay.checkInOn(new Date(`2027-03-${day}+08:00`));
  expect([stay.nights, stay.problem, stay.endMinDate.date()]).toEqual([nights, problem, earliestEnd]);
});
