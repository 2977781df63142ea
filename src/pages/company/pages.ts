import { pendingPage } from '@app/navigation';

export const manageIndexPage = pendingPage('ManageIndexPage');
export const otherServerPage = pendingPage('OtherServerPage');
export const staffDetailPage = pendingPage<{ staffId: string; isLeaveStaff?: boolean }>('StaffDetailPage');
