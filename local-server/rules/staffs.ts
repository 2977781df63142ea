/*
 * Picks the fields of a staff member that a snapshot keeps, and drops the rest.
 */
import { type Staff, type StaffSnapshot } from '../tables/staffs';

export function snapshotOf({ id, name, mobile, sex, avatar, avatarColor, companyId }: Staff & { id: string }) {
  return { id, name, mobile, sex, avatar, avatarColor, companyId } satisfies StaffSnapshot;
}
