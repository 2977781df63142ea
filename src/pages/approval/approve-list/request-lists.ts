import { EModifyStatus } from '@api/model';
import { currentMember } from '@app/services/current-member';
import { type Approve } from '@models/approval/approve';
import { type TripApprove } from '@models/approval/trip-approve';
import { type ListPage, numberedPages } from '@shared/paged-list';
import { StatusList } from '@widgets/status-list/status-list';
import {
  type ApplicantFilter,
  type ApproverFilter,
  applicantCondition,
  applicantFilters,
  approverCondition,
  approverFilters,
} from './conditions';

const PAGE_SIZE = 10;

/** The list hides requests in these states and shows their modification instead. */
const replaced = [EModifyStatus.MODIFIED, EModifyStatus.MODIFYING];

/** The requests in which the user is or was an approver. */
export function approverList(): StatusList<TripApprove, ApproverFilter> {
  const count = oncePerChoice((): number => list.choices);
  const list = new StatusList<TripApprove, ApproverFilter>(approverFilters, 'WAIT_APPROVE', async (filter, order) => {
    const { staff } = await currentMember();
    const where = approverCondition(filter, staff.id);
    const totalNum = await count(() => staff.getTripApproveNumber({ where }));
    return numberedPages(
      (p) => staff.getTripApprovesByApproverUser({ where, pz: PAGE_SIZE, p, order }),
      (page, shown) => goesOn(page, shown, totalNum),
    );
  });
  return list;
}

/** `failed` is called when a page of the list can't be loaded. */
export function applicantList(failed: (error: unknown) => void): StatusList<Approve, ApplicantFilter> {
  const count = oncePerChoice((): number => list.choices);
  const list = new StatusList<Approve, ApplicantFilter>(applicantFilters, 'ALL', async (filter, order) => {
    const { staff } = await currentMember();
    const where = applicantCondition(filter);
    const pageOf = async (p: number, before: number): Promise<ListPage<Approve>> => {
      const page = await staff.getApproves({ where, pz: PAGE_SIZE, p, order }).catch((error) => {
        failed(error);
        throw error;
      });
      const items = page.filter(({ modifyStatus }) => !replaced.includes(modifyStatus));
      const shown = before + items.length;
      const totalNum = await count(() =>
        staff.getApproveNumber({ where: { ...where, modifyStatus: { $notIn: replaced } } }),
      );
      return { items, next: shown > 0 && goesOn(page, shown, totalNum) ? () => pageOf(p + 1, shown) : undefined };
    };
    return pageOf(1, 0);
  });
  return list;
}

/** `totalNum` may be out of date, so a full page may be followed by another one, and an empty page ends the list. */
function goesOn(page: readonly unknown[], shown: number, totalNum: number): boolean {
  return page.length === PAGE_SIZE || (page.length > 0 && shown < totalNum);
}

/** The server counts the requests again only after the user changes the filter or sort order. */
function oncePerChoice(choices: () => number): (count: () => Promise<number>) => Promise<number> {
  const counts = new Map<number, number>();
  return async (count) => {
    const choice = choices();
    if (!counts.has(choice)) counts.set(choice, await count());
    return counts.get(choice)!;
  };
}
