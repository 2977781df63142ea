import { pendingPage } from '@app/navigation';

export const makeExpensePage = pendingPage<{ tripId: string }>('MakeExpensePage');
