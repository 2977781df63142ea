/*
 * Lists two pages that the workshop can open on their own, one with a journey looked up for the
 * current staff member, the other with fixed sample data.
 */
import { Staff } from '@models/staff/staff';
import { EPlanStatus } from '@models/trip/trip.enums';
import { line } from '@workshop/line';
import { travellerInfoModalPage, tripModeListPage } from './pages';

async function journeyToBook(): Promise<{ detailId: string }> {
  const staff = await Staff.getCurrent();
  // Plans without an outward journey are skipped. Without a staff member or plans the loop doesn't
  // run, and the error below follows.
  for (const plan of (await staff?.getTripPlans({ where: { status: EPlanStatus.WAIT_RESERVE } })) ?? []) {
    const [journey] = (await plan?.getOutTrip()) ?? [];
    if (journey) return { detailId: journey.id };
  }
  throw new Error('没有待预订的行程');
}

const userInfo = {
  name: '林晓舟',
  Surname: 'LIN',
  Givenname: 'XIAOZHOU',
  choseCardName: '护照',
  choseCard: 'passport',
  passport: 'E20001379',
};

export const lines = [
  line('出行方式', tripModeListPage, { params: journeyToBook, mobile: '13800000002' }),
  line('确认乘机人', travellerInfoModalPage, { as: 'modal', modal: { cover: 'clear' }, params: () => ({ userInfo }) }),
];
