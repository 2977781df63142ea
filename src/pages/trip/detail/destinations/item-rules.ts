import { type AnyTripDetail } from '@models/trip/trip-detail';
import { type TripDetailHotel } from '@models/trip/trip-detail-hotel';
import { type TripDetailSubsidy } from '@models/trip/trip-detail-subsidy';
import { EOrderStatus, ETripDetailStatus, ETripType } from '@models/trip/trip.enums';
import { type Time, daysBetween, formatDate } from '@shared/dates';
import { budgetOf } from './destination-groups';

/**
 * All except `upload` show the button 查看票据. If invoices were rejected, `watched` adds a warning icon, and `failed` adds
 * their number.
 */
export type InvoiceButton = 'upload' | 'view' | 'watched' | 'failed';

const buttons: Partial<Record<ETripDetailStatus, InvoiceButton>> = {
  [ETripDetailStatus.WAIT_UPLOAD]: 'upload',
  [ETripDetailStatus.WAIT_COMMIT]: 'watched',
  [ETripDetailStatus.AUDITING]: 'watched',
  [ETripDetailStatus.COMPLETE]: 'view',
  [ETripDetailStatus.NO_BUDGET]: 'view',
  [ETripDetailStatus.AUDIT_NOT_PASS]: 'failed',
};

/** `total` is the number of invoices. */
export function invoiceButtonOf(
  { type, status, reserveStatus, display }: Pick<AnyTripDetail, 'type' | 'status' | 'reserveStatus' | 'display'>,
  total: number,
): InvoiceButton | undefined {
  const isSubsidy = type === ETripType.SUBSIDY;
  // The user needs no invoice for bookings made in the app.
  const isIssued = reserveStatus === EOrderStatus.SUCCESS || reserveStatus === EOrderStatus.ENDORSEMENT_SUCCESS;
  if (type === ETripType.SPECIAL_APPROVE || (isSubsidy ? !display : isIssued)) return undefined;
  const button = buttons[status];
  const needsInvoice = button === 'failed' || (isSubsidy && button !== 'upload');
  return needsInvoice && total < 1 ? undefined : button;
}

/** The number of days between two dates. Returns 1 if the dates are the same or one is missing. */
export function calcDate(first: Time, second: Time): number {
  return daysBetween(first, second) || 1;
}

/** For example, "03月05日 - 03月07日 2天". `there` converts a time to the time zone of the place. */
export function periodOf(detail: TripDetailHotel | TripDetailSubsidy, there = (time: Time) => time): string {
  const [first, last] = (
    detail.type === ETripType.HOTEL
      ? [detail.checkInDate, detail.checkOutDate]
      : [detail.startDateTime, detail.endDateTime]
  ).map(there);
  const days = detail.duringDays || calcDate(first, last);
  return `${formatDate(first, 'MM月DD日')} - ${formatDate(last, 'MM月DD日')} ${days}天`;
}

/** The name of an allowance and its amount per traveller and day. */
export function allowanceOf(detail: TripDetailSubsidy, travellers: number, there = (time: Time) => time) {
  const { subsidyTemplateId, budget, startDateTime, endDateTime } = detail;
  const template = budgetOf(detail).templates?.find(
    ({ id }) => subsidyTemplateId && `${id}` === `${subsidyTemplateId}`,
  );
  const days = Number(template?.subsidyDay) || calcDate(there(startDateTime), there(endDateTime));
  return {
    name: template?.name,
    daily: budget / Math.max(1, travellers) / days,
    skipsWeekends: Number(template?.noSubsidyDaysType) === 1,
  };
}

/** `name` is shown if `code` finds no city. */
export function cityOfStay(detail: TripDetailHotel): { code?: string | null; name?: string } {
  const { rawCity, city, cityName } = budgetOf(detail);
  return { code: rawCity || city?.id || detail.city, name: city?.name || cityName };
}
