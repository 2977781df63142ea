// Nothing in the app uses this yet.
import { page } from '@app/navigation';
import type { ModalData } from './dialogs/custom-modal.service';
import type { UnusedRecordParams } from './unused-tickets/unused-record.service';

/** `type` is sent to the server unchanged. */
export const myOrderListPage = page<{ type?: string } | void>('MyOrderListPage', () =>
  import('./list/my-order-list.page').then((m) => m.MyOrderListPage),
);
export const unusedRecordPage = page<UnusedRecordParams>('UnusedRecordPage', () =>
  import('./unused-tickets/unused-record.page').then((m) => m.UnusedRecordPage),
);

/** Open it through `CustomModalService`. */
export const customModalPage = page<ModalData>('CustomModalPage', () =>
  import('./dialogs/custom-modal.page').then((m) => m.CustomModalPage),
);
