/*
 * Sends a stored notice to its readers, who are always staff of the sender's own company.
 */
import { ENoticeSendType } from '@models/notice/notice.enums';
import { changing, type Methods } from '../access/operations';
import { deliver } from '../rules/notices';
import { type Notice } from '../tables/notices';
import { staffs } from '../tables/staffs';

export default {
  /** `ALL_ACCOUNT` means all staff of the sender's company. */
  sendNotice: changing(({ db, staff }, { id, sendType, toUsers = [] }) => {
    const { companyId } = staff;
    const colleagues = db.table(staffs).find({ where: { companyId } });
    // `toUsers` only selects from these ids, so an id from another company is dropped without an
    // error. An empty `toUsers` reaches nobody.
    const readers = colleagues.map((each) => each.id);
    deliver(
      db,
      id,
      sendType === ENoticeSendType.ALL_ACCOUNT ? readers : readers.filter((each) => toUsers.includes(each)),
    );
    return true;
  }),
} satisfies Methods<Notice>;
