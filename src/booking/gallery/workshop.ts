/*
 * Lists the three gallery pages for the workshop, all with the same sample phone number; each page
 * sits behind a dynamic import, so its code can load separately from this list.
 */
import { page } from '@app/navigation';
import { line } from '@workshop/line';

const widgets = page('BookingWidgetsPage', () => import('./booking-widgets.page').then((m) => m.BookingWidgetsPage));
const callbacks = page('HostCallbacksPage', () => import('./host-callbacks.page').then((m) => m.HostCallbacksPage));
const dialogs = page('BookingDialogsPage', () => import('./booking-dialogs.page').then((m) => m.BookingDialogsPage));

export const lines = [
  line('预订控件', widgets, { mobile: '13800000002' }),
  line('宿主回调', callbacks, { mobile: '13800000002' }),
  line('预订弹窗', dialogs, { mobile: '13800000002' }),
];
