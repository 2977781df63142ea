import { EInvoiceFeeTypes, EPayType } from '@models/trip/invoice.enums';
import { samplesOf } from '../core/database';
import { chinaTime, sampleId } from '../core/samples';
import { supplierOrders } from '../tables/supplier-orders';
import { yunling } from './people';

const orders: [type: EInvoiceFeeTypes, from: string, to: string, number: string, price: number][] = [
  [EInvoiceFeeTypes.PLANE_TICKET, '杭州', '北京', 'CA1715', 980],
  [EInvoiceFeeTypes.HOTEL, '', '北京国贸大酒店 豪华大床房 2晚', '', 1360],
  [EInvoiceFeeTypes.PLANE_TICKET, '北京', '杭州', 'MU5132', 875.5],
  [EInvoiceFeeTypes.TRAIN_TICKET, '杭州', '上海', 'G7304', 73],
  [EInvoiceFeeTypes.TRAIN_TICKET, '上海', '杭州', 'G7511', 73],
  [EInvoiceFeeTypes.HOTEL, '', '成都春熙路智选酒店 双床房 1晚', '', 429],
  [EInvoiceFeeTypes.PLANE_TICKET, '杭州', '成都', '3U8902', 1120],
];

export const supplierOrderSamples = samplesOf(supplierOrders, () =>
  orders.map(([orderType, from, to, number, price], at) => ({
    id: sampleId('supplierOrder', at),
    staffId: sampleId('staff', yunling, '林晓舟'),
    supplierId: sampleId('supplier', '携程商旅'),
    orderNo: `30018${7642 + at * 131}`,
    orderType,
    ...(orderType === EInvoiceFeeTypes.HOTEL ? { desc: to } : { starCityName: from, endCityName: to, number }),
    parType: at % 3 === 1 ? EPayType.PERSONAL_PAY : EPayType.COMPANY_PAY,
    date: chinaTime(-12 + at, 9),
    price,
    persons: at === 1 ? ['林晓舟', '张伟'] : ['林晓舟'],
  })),
);
