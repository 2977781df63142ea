import { page } from '@app/navigation';
import type { RejectReasonParams } from './approve-detail/reject-reason.page';

/** Whose view of a request a page gives. */
export enum ETypePage {
  /** The applicant's. */
  ApprovePageType = 0,
  /** The approver's. */
  TripApprovePageType = 1,
}

/** The requests that the user decides on. */
export const approveListPage = page('ApproveListPage', () =>
  import('./approve-list/approve-list.page').then((m) => m.ApproveListPage),
);
/** The user's own requests. */
export const approvePendingPage = page('ApprovePendingPage', () =>
  import('./approve-list/approve-pending.page').then((m) => m.ApprovePendingPage),
);
/** `titleId` is an `ETypePage`; links give it as text. */
export const approveDetailPage = page<{ approveId: string; titleId: number | string }>('ApproveDetailPage', () =>
  import('./approve-detail/approve-detail.page').then((m) => m.ApproveDetailPage),
);
export const rejectReasonPage = page<RejectReasonParams>('RejectReasonPage', () =>
  import('./approve-detail/reject-reason.page').then((m) => m.RejectReasonPage),
);
export const approveProgressPage = page<{ approveId: string }>('ApproveProgressPage', () =>
  import('./progress/approve-progress.page').then((m) => m.ApproveProgressPage),
);
