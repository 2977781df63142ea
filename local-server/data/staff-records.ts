import { ECertificateType } from '@models/staff/staff.enums';
import { table } from '../core/database';
import { chinaTime, daysAgo, sampleId } from '../core/samples';
import { yunling } from './people';

/*
 * Small records that hang off a staff member.
 */

const traveller = sampleId('staff', yunling, '林晓舟');

/** What tickets are booked with. */
export interface IdentityInfo {
  staffId: string;
  certificateType: ECertificateType;
  fullName: string;
  firstName?: string;
  lastName?: string;
  idNo: string;
  mobile?: string;
  birthday?: Date;
  expiryDate?: Date;
}

export const identityInfos = table<IdentityInfo>('IdentityInfo', () => [
  {
    id: sampleId('identityInfo', '林晓舟', 'ID'),
    staffId: traveller,
    certificateType: ECertificateType.ID,
    fullName: '林晓舟',
    idNo: '330106199203150027',
    mobile: '13800000002',
    birthday: new Date('1992-03-15T00:00:00+08:00'),
  },
  {
    id: sampleId('identityInfo', '林晓舟', 'PASSPORT'),
    staffId: traveller,
    certificateType: ECertificateType.PASSPORT,
    fullName: 'LIN XIAOZHOU',
    firstName: 'XIAOZHOU',
    lastName: 'LIN',
    idNo: 'E00000000',
    mobile: '13800000002',
    birthday: new Date('1992-03-15T00:00:00+08:00'),
    expiryDate: chinaTime(1500),
  },
]);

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
