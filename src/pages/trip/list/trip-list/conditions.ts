import { EModifyStatus } from '@api/model/enums';
import { EAuditStatus } from '@models/trip/invoice.enums';
import { EPlanStatus } from '@models/trip/trip.enums';
import { now } from '@shared/dates';
import { type StatusOption } from '@widgets/status-list/status-list';

/** The filters of the trip list, for bookings or for invoices. */
interface TripView {
  statusList: StatusOption[];
  /** The enum whose keys are the values in `statusList`, except `ALL`. */
  states: Record<string, string | number>;
  where(filter: string): Record<string, unknown>;
}

const { MODIFIED, MODIFYING } = EModifyStatus;

/** For states that `planStates` and `auditStates` don't list. A link can open the page with such a state. */
const otherwise = { $notIn: [EPlanStatus.COMPLETE, EPlanStatus.NO_BUDGET] };

const planStates: Record<string, unknown> = {
  ALL: { $notIn: [EPlanStatus.NO_BUDGET, EPlanStatus.EXPIRED] },
  WAIT_RESERVE: [EPlanStatus.WAIT_RESERVE],
  RESERVED: [EPlanStatus.RESERVED],
  CANCEL: [EPlanStatus.CANCEL],
  COMPLETE: [EPlanStatus.COMPLETE],
};

export const planView: TripView = {
  statusList: [
    { name: '全部', value: 'ALL' },
    { name: '待预订', value: 'WAIT_RESERVE' },
    { name: '已预订', value: 'RESERVED' },
    { name: '已撤销', value: 'CANCEL' },
    { name: '已完成', value: 'COMPLETE' },
  ],
  states: EPlanStatus,
  where: (filter) => ({ status: planStates[filter] ?? otherwise, modifyStatus: { $notIn: [MODIFIED, MODIFYING] } }),
};

const auditStates: Record<string, unknown> = {
  ALL: { $notIn: [EAuditStatus.NO_NEED_AUDIT] },
  WAIT_UPLOAD: { $in: [EAuditStatus.WAIT_UPLOAD, EAuditStatus.WAIT_COMMIT] },
  AUDITING: EAuditStatus.AUDITING,
  INVOICE_NOT_PASS: EAuditStatus.INVOICE_NOT_PASS,
  INVOICE_PASS: EAuditStatus.INVOICE_PASS,
  NOT_PASS: EAuditStatus.NOT_PASS,
  PASS: EAuditStatus.PASS,
};

export const invoiceView: TripView = {
  statusList: [
    { name: '全部', value: 'ALL' },
    { name: '待传票', value: 'WAIT_UPLOAD' },
    { name: '审核中', value: 'AUDITING' },
    { name: '审核不通过', value: 'INVOICE_NOT_PASS' },
    { name: '已完成', value: 'INVOICE_PASS' },
  ],
  states: EAuditStatus,
  where: (filter) => ({
    auditStatus: auditStates[filter] ?? otherwise,
    backAt: { $lt: now().toDate() },
    modifyStatus: { $ne: MODIFIED },
  }),
};

/** `status` is the number or name of a state. The filter for 0 and unknown states is `ALL`. */
export function startFilter({ states }: TripView, status?: number | string): string {
  const number = Number(status) || states[String(status)];
  const name = typeof number === 'number' && number ? states[number] : undefined;
  return typeof name === 'string' ? name : 'ALL';
}
