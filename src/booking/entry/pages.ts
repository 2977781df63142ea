import { pendingPage } from '@app/navigation';

export const reserveTypePage = pendingPage<{ type: string }>('ReserveTypePage');
