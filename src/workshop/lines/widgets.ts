import { selectCityPage } from '@pages/trip/application/pages';
import { selectListTimePage } from '@widgets/pages';
import { line } from '../line';

/** The host's pickers, to compare those of the packages with. */
export const lines = [
  line('选择城市', selectCityPage, { as: 'modal', params: () => ({ title: '出发城市' }) }),
  line('列表排序', selectListTimePage, { as: 'popover', params: () => ({}) }),
];
