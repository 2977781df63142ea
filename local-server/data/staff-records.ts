import { table } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { yunling } from './people';

/*
 * Small records that hang off a staff member.
 */

const traveller = sampleId('staff', yunling, '林晓舟');

/** A login at an outside supplier. */
export interface StaffSupplierInfo {
  staffId: string;
  supplierId: string;
  /** User name and password. */
  loginInfo: { userName: string; pwd: string };
  isVerified: boolean;
}

export const staffSupplierInfos = table<StaffSupplierInfo>('StaffSupplierInfo', () => [], { jsonText: ['loginInfo'] });

/** An identity paper. */
export interface Credential {
  ownerId: string;
  type: number;
  idNo: string;
  birthday?: Date;
  validData?: Date;
}

export const credentials = table<Credential>('Credential', () => [
  { id: sampleId('credential', '林晓舟'), ownerId: traveller, type: 0, idNo: '330106199203150027' },
]);

/** A change of the points that trips bring. */
export interface PointChange {
  staffId: string;
  companyId: string;
  /** The trip plan. */
  orderId?: string;
  status: number;
  points: number;
  currentPoint: number;
  remark: string;
}

export const pointChanges = table<PointChange>('PointChange', () =>
  Array.from({ length: 26 }, (_, at) => ({
    id: sampleId('pointChange', at),
    createdAt: daysAgo(300 - at * 11),
    staffId: traveller,
    companyId: sampleId('company', yunling),
    orderId: sampleId('trip', '林晓舟', 47 + (at % 12)),
    status: 1,
    points: 8 + (at % 5),
    currentPoint: 10 * (at + 1),
    remark: '差旅节省奖励',
  })),
);

export interface Feedback {
  staffId: string;
  content: string;
  pictures: string[];
  occurredTime?: Date;
}

export const feedbacks = table<Feedback>('Feedback');
