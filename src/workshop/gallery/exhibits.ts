import { type AnyPageHandle, page } from '@app/navigation';
import { trialPage } from '../navigation/pages';

/** For a new shared component, add a page that shows the component in all its states. */
export const exhibits: { title: string; page: AnyPageHandle; params?: unknown }[] = [
  { title: '样式', page: page('LooksPage', () => import('./looks.page').then((m) => m.LooksPage)) },
  { title: '图标和插图', page: page('IconsPage', () => import('./icons.page').then((m) => m.IconsPage)) },
  { title: '控件', page: page('WidgetsPage', () => import('./widgets.page').then((m) => m.WidgetsPage)) },
  { title: '系统控件', page: page('KitPage', () => import('./kit.page').then((m) => m.KitPage)) },
  { title: '列表、日期和同事', page: page('PickersPage', () => import('./pickers.page').then((m) => m.PickersPage)) },
  { title: '地图', page: page('MapsPage', () => import('./maps.page').then((m) => m.MapsPage)) },
  { title: '上传图片', page: page('UploadsPage', () => import('./uploads.page').then((m) => m.UploadsPage)) },
  {
    title: '列表页（可照抄）',
    page: page('TripListExamplePage', () => import('./trip-list.page').then((m) => m.TripListExamplePage)),
  },
  {
    title: '表单页（可照抄）',
    page: page('ContactFormExamplePage', () => import('./contact-form.page').then((m) => m.ContactFormExamplePage)),
  },
  { title: '导航', page: trialPage, params: { name: '首页' } },
  { title: '手机功能', page: page('PhonePage', () => import('../phone.page').then((m) => m.PhonePage)) },
  { title: '数据记录', page: page('RecordsPage', () => import('../records.page').then((m) => m.RecordsPage)) },
];
