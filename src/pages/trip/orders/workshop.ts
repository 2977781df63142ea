import { inject } from '@angular/core';
import { type TripDetailTraffic } from '@models/trip/trip-detail-traffic';
import { line } from '@workshop/line';
import { type ModalData } from './dialogs/custom-modal.service';
import { MyOrdersService, statusList } from './list/my-orders.service';
import { customModalPage, myOrderListPage, unusedRecordPage } from './pages';

const mobile = '13800000002';

async function sampleFlightWithTicket() {
  const issued = statusList.find(({ value }) => value === 'SUCCESS')!;
  const { items } = await inject(MyOrdersService).getOrders(issued, 'startAtDesc');
  const { id, tripPlanId, deptCity, arrivalCity } = items.find(({ type }) => type === 'flight')!
    .detailInfo as TripDetailTraffic;
  return { tripDetailId: id, tripPlanId, deptCityCode: deptCity!, arrCityCode: arrivalCity! };
}

const dialog = (title: string, data: ModalData) =>
  line(title, customModalPage, { params: () => data, as: 'modal', modal: { cover: 'clear', label: title } });

const flight = {
  ...{ airline: '南方航空', flightNo: 'CZ6996', planeMode: '738', flightPriceInfoList: [{ cabin: '经济舱' }] },
  ...{ depDate: '2027-03-05', depTime: '08:00', originName: '萧山国际机场', depTerm: 'T3' },
  ...{ arrDate: '2027-03-05', arrTime: '15:10', destinationName: '地窝堡国际机场', arrTerm: 'T2' },
};
const journey = { departure: '杭州', arrival: '乌鲁木齐', dueTime: '7小时10分' };

export const lines = [
  line('我的出差订单', myOrderListPage, { mobile }),
  line('未使用记录', unusedRecordPage, { params: sampleFlightWithTicket, mobile }),
  dialog('退款明细', {
    type: 'priceDetail',
    sumFee1: 1860,
    priceList: [{ priceName: '退票手续费', money: 88, personNum: 2 }],
    total: 1684,
  }),
  dialog('改签费用明细', {
    type: 'priceDetail',
    priceType: 1,
    ...{ titleName: '改签费用明细', priceList: [{ priceName: '新票价', money: 1020 }], passengerNum: 2 },
    ...{ realPriceName: '实际费用', actualCost: 2040 },
    ...{ secondTitle: '原订单', secondPriceList: [{ priceName: '原票价', money: 880 }] },
    ...{ payName: '已支付', payNum: 1760, totalName: '还需支付', total: 280 },
  }),
  dialog('经停的航班', {
    type: 'tripLine',
    tripDetail: { ...journey, ...flight, stopItem: ['西安', '2027-03-05 10:25', '2027-03-05 11:30'] },
  }),
  dialog('中转的航班', {
    type: 'tripLine',
    tripDetail: {
      ...{ ...journey, stopNumber: 1, stopTime: '1小时5分', stopStation: [{ cityName: '西安' }] },
      stopList: [
        { ...flight, arrTime: '10:25', desAirport: '咸阳国际机场', dueTime: '2小时25分' },
        {
          ...flight,
          flightNo: 'CZ5102',
          carrier: '厦门航空',
          depTime: '11:30',
          orgAirport: '咸阳国际机场',
          dueTime: '3小时40分',
        },
      ],
    },
  }),
];
