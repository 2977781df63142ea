/*
 * Declares the pages of train booking as constants that pair a page name and a parameter type with
 * a function that imports the component. The import runs when that function is called, so loading
 * this module doesn't load the components. The imports have to stay dynamic: the success page
 * imports its own constant from here to read its parameters, and a static import would close a
 * cycle.
 */
import { page } from '@app/navigation';
import type { BookingSearchParams } from '../core/booking-search';
import type { OrderDetailParams, OrderListParams, TicketInfo } from '../orders/pages';
import type { TrainDetailParams } from './form/train-form';

// Searching and booking

export const trainListPage = page<BookingSearchParams>('TrainListPage', () =>
  import('./list/train-list.page').then((m) => m.TrainListPage),
);
export const trainDetailPage = page<TrainDetailParams>('TrainDetailPage', () =>
  import('./form/train-detail.page').then((m) => m.TrainDetailPage),
);
export const trainStationListPage = page('TrainStationListPage', () =>
  import('./train-station-list.page').then((m) => m.TrainStationListPage),
);
/**
 * The caller hands over the whole `TicketInfo` instead of an order number, so it must already hold
 * the order's data.
 */
export const reserveTrainSuccessPage = page<{ orderInfo: TicketInfo; isApp?: boolean }>('ReserveTrainSuccessPage', () =>
  import('./reserve-train-success.page').then((m) => m.ReserveTrainSuccessPage),
);

// Orders

export const trainOrderListPage = page<OrderListParams>('TrainOrderListPage', () =>
  import('./orders/train-order-list.page').then((m) => m.TrainOrderListPage),
);
export const trainOrderHistoryListPage = page<{ orderNo: string }>('TrainOrderHistoryListPage', () =>
  import('./orders/train-order-history-list.page').then((m) => m.TrainOrderHistoryListPage),
);
export const reserveTrainOrderDetailPage = page<OrderDetailParams>('ReserveTrainOrderDetailPage', () =>
  import('./orders/reserve-train-order-detail.page').then((m) => m.ReserveTrainOrderDetailPage),
);
export const reserveTrainDetailPage = page<{ orderNo: string }>('ReserveTrainDetailPage', () =>
  import('./orders/reserve-train-detail.page').then((m) => m.ReserveTrainDetailPage),
);
