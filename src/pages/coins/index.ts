export { MallGoodsComponent } from './goods/mall-goods.component';
export type { Goods } from './mall';
export { MallService } from './mall.service';
