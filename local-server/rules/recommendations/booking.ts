import { ERROR_CODE_C } from '@api/errors';
import { ENoticeType } from '@models/notice/notice.enums';
import { escapeMarkup } from '@shared/escape-markup';
import { toFen } from '@shared/money';
import { certificateCode } from '../../../src/booking/core/booking.enums';
import { EPaymentMethod } from '../../../src/pay/client/payment-method';
import { type Context } from '../../access/context';
import { type Database, type Row } from '../../core/database';
import { identityInfos } from '../../tables/documents';
import { type Booking, type Offer, State, type Traveller } from '../../tables/orders';
import { trades } from '../../tables/pay';
import { type Staff } from '../../tables/staffs';
import { type TripPlan } from '../../tables/trips/plans';
import { documentProblem } from '../flights/documents';
import { linkTo, notify } from '../notices';
import { cancelUnconfirmed, placeBooking } from '../orders/booking';
import { totalOf } from '../orders/order';
import { accountsOf } from '../pay/accounts';
import { payFromAccount } from '../pay/trades';
import { openItem, stepsOf } from './offers';
import { type Choice } from './solutions';

/**
 * Orders the chosen journeys and stays for all travellers who have none yet. The company's credit account pays. If
 * something can't be ordered, the caller gets a notification that opens the trip's page.
 */
export function bookChoices(context: Context, plan: Row<TripPlan>, choices: readonly Choice[]): void {
  const steps = stepsOf(context.db, plan);
  const failed = [...choices]
    .sort((a, b) => a.route.step - b.route.step)
    .flatMap((choice) => {
      const people = bookFor(context, plan, choice);
      const { city, originPlace, destination } = steps[choice.route.step - 1];
      const name = city ? `${city.name}的住宿` : `${originPlace?.name}—${destination?.name}的交通`;
      return people.length ? `${name}（${people.map((each) => each.name).join('、')}）` : [];
    });
  if (!failed.length) return;
  notify(context.db, [context.staff.id], {
    type: ENoticeType.TRIP_APPROVE_NOTICE,
    title: `${plan.arrivalCity}行程未能全部预订`,
    description: `<p>请到行程页面预订：${escapeMarkup(failed.join('，'))}。</p>`,
    content: linkTo(`trip/trip-list-detail/${plan.id}/1`),
  });
}

/** Returns the travellers for whom nothing could be ordered. */
function bookFor(context: Context, plan: Row<TripPlan>, { route, offer }: Choice): Row<Staff>[] {
  const { db } = context;
  const { tripDetailId, people, unpaid } = openItem(db, plan, route.budgetId);
  if (!offer) return people;
  const travellers = people.flatMap((each) => travellerOf(db, each, offer.perPerson) ?? []);
  if (!travellers.length || !order(context, { ...offer.perPerson, tripDetailId, travellers })) return people;
  // Otherwise, somebody could pay for the same journey or stay again.
  for (const each of unpaid) cancelUnconfirmed(db, each, State.CANCELLED);
  return people.filter(({ id }) => !travellers.some((each) => each.id === id));
}

/** Returns false if the order isn't possible, or if the company's credit is too small for it. */
function order(context: Context, booking: Omit<Booking, 'contact'>): boolean {
  const { db, staff } = context;
  const total = toFen(totalOf(booking.price)) * booking.travellers.length;
  const credit = accountsOf(db, staff).accounts.find(
    ({ type, status, balance }) => type === EPaymentMethod.CREDIT_ACCOUNT && status === 1 && balance >= total,
  );
  if (!credit) return false;
  const contact = { name: staff.name, phone: staff.mobile ?? '', email: staff.email };
  try {
    const { tradeId } = placeBooking(context, { ...booking, contact });
    return !payFromAccount(db, db.table(trades).need(tradeId), staff, credit.type, credit.id);
  } catch (error) {
    if (error instanceof ERROR_CODE_C) return false;
    throw error;
  }
}

/** Undefined if the person has no document that is valid for the journey. Hotels need no document. */
function travellerOf(db: Database, { id, name, mobile = '' }: Row<Staff>, offer: Offer): Traveller | undefined {
  if (offer.hotel) return { id, name, phone: mobile };
  return db
    .table(identityInfos)
    .find({ where: { staffId: id }, order: 'certificateType' })
    .map(({ fullName, certificateType, idNo }): Traveller => {
      const document = { certType: certificateCode(certificateType), certNumber: idNo };
      return { id, name: fullName, phone: mobile, ...document };
    })
    .find((traveller) => !offer.flight || !documentProblem([traveller], offer.flight));
}
