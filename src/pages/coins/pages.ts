import { pendingPage } from '@app/navigation';

export const mallIndexPage = pendingPage('MallIndexPage');
export const coinAccountListPage = pendingPage('CoinAccountListPage');
export const cardCouponsPage = pendingPage('CardCouponsPage');
