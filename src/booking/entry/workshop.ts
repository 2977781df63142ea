import { line } from '@workshop/line';
import { reserveTypePage } from './pages';

export const lines = [line('开始预订', reserveTypePage, { params: () => ({ type: 'plane' }) })];
