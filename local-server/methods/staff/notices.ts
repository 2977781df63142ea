import { confidential } from '../../access/operations';
import { type Query } from '../../core/query';
import { noticeAccounts, notices } from '../../tables/notices';
import { type Staff } from '../../tables/staffs';

export default confidential<Staff>({
  statisticNoticeByType({ db }, { id: accountId }) {
    const byType: Record<number, { unReadNum: number; latestInfo: object }> = {};
    const readings = db.table(noticeAccounts).find({ where: { accountId }, order: ['createdAt', 'desc'] });
    for (const { noticeId, isRead } of readings) {
      const notice = db.table(notices).get(noticeId);
      if (!notice) continue;
      byType[notice.type] ??= { unReadNum: 0, latestInfo: notice };
      if (!isRead) byType[notice.type].unReadNum++;
    }
    return byType;
  },

  makeNoticeRead({ db }, { id: accountId }) {
    for (const { id } of db.table(noticeAccounts).find({ where: { accountId, isRead: false } })) {
      db.table(noticeAccounts).update(id, { isRead: true, readTime: new Date() });
    }
    return true;
  },

  getSelfNotices({ db }, { id: accountId }, query: Query = {}) {
    const mine = db.table(noticeAccounts).find({ where: { accountId } });
    const id = mine.map(({ noticeId }) => noticeId);
    return db.table(notices).page({ order: ['createdAt', 'desc'], ...query, where: { ...query.where, id } });
  },
});
