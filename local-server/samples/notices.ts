/*
 * Builds notices and, for each reader, a record that tells whether the notice has been read.
 * `samples` combines fixed news with notices derived from the sample trips: plans to book,
 * requests to approve, decisions and copies. Both exported sets call it separately, so they agree
 * only because ids are derived from type and name rather than drawn at random.
 */
import { EApproveStatus } from '@models/approval/approval.enums';
import { ENoticeType } from '@models/notice/notice.enums';
import { EPlanStatus } from '@models/trip/trip.enums';
import { samplesOf } from '../core/database';
import { daysAgo, sampleId } from '../core/samples';
import { decisionNotice, linkTo, requestNotice } from '../rules/notices';
import { type Notice, noticeAccounts, notices } from '../tables/notices';
import { type TripApprove } from '../tables/trips/requests';
import { hemu, people, yunling } from './people';
import { sampleTrips } from './trips/trips';

/**
 * One notice with the staff ids that receive it. `isRead` applies to all of its readers alike.
 */
interface Sample {
  notice: Notice & { id: string; createdAt: Date };
  readers: string[];
  isRead: boolean;
}

export const noticeSamples = samplesOf(notices, () => samples().map(({ notice }) => notice));

export const noticeAccountSamples = samplesOf(noticeAccounts, () =>
  samples().flatMap(({ notice, readers, isRead }) =>
    readers.map((accountId) => ({
      id: sampleId('noticeAccount', notice.id, accountId),
      createdAt: notice.createdAt,
      accountId,
      noticeId: notice.id,
      isRead,
    })),
  ),
);

/**
 * The position sets the age: the first item is 2 days old, each next one 9 days older, and the
 * last 110. Titles also go into the ids, so they must be unique.
 */
const news: [title: string, content: string][] = [
  ['春节期间服务安排', '<p>春节期间客服照常在线，订票、改签和退票均可正常办理。</p>'],
  ['差旅标准调整说明', '<p>自下月起，一线城市住宿标准上调 15%，其他城市不变。</p>'],
  ['新增电子发票自动归集', '<p>通过平台预订的订单，电子发票会自动归集到对应行程，无需手动上传。</p>'],
  ['系统维护通知', '<p>本周六 23:00 至次日 2:00 进行系统维护，期间暂停预订。</p>'],
  ['高铁票预售期调整', '<p>铁路车票预售期调整为 15 天，请提前安排行程。</p>'],
  ['国际机票预订上线', '<p>现在可以预订国际及港澳台航班，预订前请确认证件有效期。</p>'],
  ['协议酒店新增 32 家', '<p>北京、成都、武汉等地新增协议酒店，预订时请留意“协议价”标记。</p>'],
  ['报销时效提醒', '<p>行程结束后 30 天内请完成票据上传，逾期需说明原因。</p>'],
  ['台风天气出行提示', '<p>受台风影响，华东地区部分航班和列车可能取消，请关注订单状态。</p>'],
  ['请完善个人信息，以便预订', linkTo('home/staff-info/')],
  ['您有一张新的卡券待领取', linkTo('card-coupons/card-coupons')],
  ['差旅节省奖励规则更新', '<p>节省金额的一部分将以积分形式发放，可在“我的”中兑换。</p>'],
  ['个人信息保护政策更新', '<p>我们更新了个人信息保护政策，请您知悉。</p>'],
];

/** Opens a page of the reader's other company. */
const otherCompany = {
  title: `${hemu}有新的差旅通知`,
  content: linkTo(
    `link-switch/${encodeURIComponent('https://app.chengfan.example/#/trip/trip-list/1')}/${sampleId('company', hemu)}`,
  ),
};

/** This staff member is notified of all approved trips in her company. */
const informed = sampleId('staff', yunling, '林晓舟');
const isInformedOf = ({ status, companyId }: TripApprove) =>
  status === EApproveStatus.PASS && companyId === sampleId('company', yunling);

/**
 * The result has a fraction, so passing it to `daysAgo` keeps the time of day as well as the date.
 */
const daysSince = (date: Date) => (Date.now() - date.getTime()) / (24 * 60 * 60 * 1000);

function samples(): Sample[] {
  // People who are only invited or have left get no general news.
  const everybody = people
    .filter(({ company, isInvited, hasLeft }) => company === yunling && !isInvited && !hasLeft)
    .map(({ name }) => sampleId('staff', yunling, name));
  // `name` must be unique within a type, because the two form the id. Notices older than 20 days
  // count as read, so of the news the items aged 2, 11 and 20 days are unread.
  const own = (type: ENoticeType, name: string, at: number, notice: Omit<Notice, 'type'>, readers: string[]) => ({
    notice: { ...notice, id: sampleId('notice', type, name), createdAt: daysAgo(at), type },
    readers,
    isRead: at > 20,
  });

  const trips = sampleTrips();
  // Trips without a request drop out here, and the next line keeps only plans that wait for
  // booking. Their notices share a type with decisions, so their names end in 预订 to keep the ids
  // apart.
  const requests = trips.flatMap(({ tripApprove }) => tripApprove ?? []);
  const toBook = trips.flatMap(({ plan }) => (plan?.status === EPlanStatus.WAIT_RESERVE ? plan : []));
  const { SYSTEM_NOTICE, TRIP_APPLY_NOTICE, TRIP_APPROVE_NOTICE, ACTIVITY_NOTICE, CC_NOTICE } = ENoticeType;
  return [
    ...news.map(([title, content], at) => own(SYSTEM_NOTICE, title, 2 + at * 9, { title, content }, everybody)),
    own(
      ACTIVITY_NOTICE,
      '会员日',
      5,
      { title: '会员日兑换享 8 折', content: '<p>活动期间兑换指定商品享 8 折。</p>' },
      everybody,
    ),
    own(SYSTEM_NOTICE, hemu, 1, otherCompany, [sampleId('staff', yunling, '沈知远')]),
    ...toBook.map(({ id, belongTo, arrivalCity, createdAt }) =>
      own(
        TRIP_APPROVE_NOTICE,
        `${id} 预订`,
        daysSince(createdAt!),
        {
          title: `${arrivalCity}行程待预订`,
          description: '<p>预算已批准，请尽快预订交通和酒店。</p>',
          content: linkTo(`trip/trip-list-detail/${id}/1`),
        },
        [belongTo],
      ),
    ),
    ...requests.flatMap((request) => {
      const at = daysSince(request.createdAt!);
      const toApprover = requestNotice(request);
      const copy = { ...toApprover, title: `${request.submitterSnapshot.name}的出差申请抄送给您` };
      // The applicant hears of a decision only once there is one.
      const isDecided = request.status !== EApproveStatus.WAIT_APPROVE;
      const others = isInformedOf(request) ? [...request.staffList, informed] : request.staffList;
      // The informed staff member may also be a traveller, so duplicates are removed. The
      // applicant gets no copy: for travellers A and B with applicant A, only B remains. If nobody
      // remains, no copy is made.
      const copied = [...new Set(others)].filter((id) => id !== request.accountId);
      return [
        own(TRIP_APPLY_NOTICE, request.id, at, toApprover, [request.approveUserId]),
        ...(isDecided ? [own(TRIP_APPROVE_NOTICE, request.id, at, decisionNotice(request), [request.accountId])] : []),
        ...(copied.length ? [own(CC_NOTICE, request.id, at, copy, copied)] : []),
      ];
    }),
  ];
}
