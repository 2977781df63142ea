import { selectCityPage } from '@pages/trip/application/pages';
import { selectListTimePage } from '@widgets/pages';
import { line } from '../line';

/** The host app's pages, for comparison with those of the booking, pay and car packages. */
export const lines = [
  line('选择城市', selectCityPage, { as: 'modal', params: () => ({ title: '出发城市' }) }),
  line('列表排序', selectListTimePage, { as: 'popover', params: () => ({}) }),
];
