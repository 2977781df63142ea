export { MallGoodsComponent } from './goods/mall-goods.component';
export { MallService } from './mall.service';
