import { pendingPage } from '@app/navigation';

export const recommendInfoPage = pendingPage('RecommendInfoPage');
export const recommendPage = pendingPage<{ tripId: string }>('RecommendPage');
export const recommendDetailPage = pendingPage<{ tripId: string }>('RecommendDetailPage');
