/*
 * Stores what belongs to individual people: their logins at suppliers, identity papers, points and
 * feedback. The table options rename or withhold operations, so the app's rights differ from table
 * to table.
 */
import { table } from '../core/database';

export interface StaffSupplierInfo {
  staffId: string;
  supplierId: string;
  loginInfo: { userName: string; pwd: string };
  isVerified: boolean;
}

export const staffSupplierInfos = table<StaffSupplierInfo>('StaffSupplierInfo', {
  module: 'staff',
  jsonText: ['loginInfo'],
});

export interface Credential {
  ownerId: string;
  type: number;
  idNo: string;
  birthday?: Date;
  validData?: Date;
}

/**
 * The app must know the id of a paper to get it, because `find` is null and there is no list
 * operation.
 */
export const credentials = table<Credential>('Credential', {
  module: 'staff',
  operations: {
    get: 'getPapersById',
    find: null,
    create: 'createPapers',
    update: 'updatePapers',
    delete: 'deletePapers',
  },
});

/** A change of the points that a staff member earns with trips. */
export interface PointChange {
  staffId: string;
  companyId: string;
  /** The id of the trip plan. */
  orderId?: string;
  status: number;
  points: number;
  currentPoint: number;
  remark: string;
}

/**
 * The app can read the history of points but not write to it.
 */
export const pointChanges = table<PointChange>('PointChange', {
  module: 'staff',
  operations: { create: null, update: null, delete: null },
});

export interface Feedback {
  staffId: string;
  content: string;
  pictures: string[];
  occurredTime?: Date;
}

/**
 * Without an update operation, the app can't edit feedback after creating it.
 */
export const feedbacks = table<Feedback>('Feedback', { module: 'staff', operations: { update: null } });
