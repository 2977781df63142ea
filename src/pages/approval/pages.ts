import { pendingPage } from '@app/navigation';

/** The requests that the user decides on. */
export const approveListPage = pendingPage('ApproveListPage');
/** The user's own requests. */
export const approvePendingPage = pendingPage('ApprovePendingPage');
export const approveDetailPage = pendingPage<{ approveId: string; titleId: number | string }>('ApproveDetailPage');
