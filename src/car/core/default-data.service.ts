// Nothing in the app uses this yet.
import { Injectable } from '@angular/core';
import { type CancelRule, type CarOrder } from './car-order';
import { EAgent, EBusinessCarType, ECarOrderStatus, EOrderType } from './car.enums';
import { type CancelReply, type Outcome } from './car.service';
import { type Estimates, estimatesOf } from './estimates';

const { DIDI, CAOCAO, SHENZHOU } = EAgent;
/**
 * All sample orders share this object and `to`, so a change to a place in one order shows in the
 * others.
 */
const from = { displayName: '国贸中心', address: '北京市建国门外大街1号', latitude: 39.9095, longitude: 116.4605 };
const to = { displayName: '北京南站', address: '北京市永外大街12号', latitude: 39.8652, longitude: 116.3786 };

/** Sample replies of the car service, for trying components without a server. */
@Injectable({ providedIn: 'root' })
export class DefaultDataService {
  /**
   * Passes the raw offers through `estimatesOf`, as `CarService` does, so components get the same
   * form as from the server. The nearest offer is the one at 450, with a duration of 2.
   */
  getBusinessCarList(): Estimates {
    return estimatesOf([
      {
        type: EBusinessCarType.ORDINARY_EXPRESS,
        agentList: [
          { agent: DIDI, price: 31.5, minDistance: 900, minDuration: 4 },
          { agent: CAOCAO, price: 29, minDistance: 450, minDuration: 2 },
        ],
      },
      {
        type: EBusinessCarType.COMFORT,
        agentList: [{ agent: SHENZHOU, price: 52, minDistance: 1500, minDuration: 6 }],
      },
    ]);
  }

  /**
   * An order before any driver has accepted it: the status is CONFIRM and `driver` is empty. The
   * spread groups share no keys, so their sequence doesn't matter. The user's position equals the
   * starting place.
   */
  creatOrder(): CarOrder {
    return {
      ...{ id: 'sample', orderNo: '202401010001', tradeId: 'sample-trade', deviceUuid: 'S1', deviceIp: '127.0.0.1' },
      ...{ orderStatus: ECarOrderStatus.CONFIRM, orderType: EOrderType.NOW, createTime: '2024-01-01T09:00:00+08:00' },
      ...{ cityId: '2038349', from, to, orderLocation: { longitude: from.longitude, latitude: from.latitude } },
      ...{ passengers: [{ name: '林晓舟', phone: '13800000002' }], isInsteadCall: false },
      ...{ carType: EBusinessCarType.ORDINARY_EXPRESS, agents: [DIDI], estimatePrice: 31.5, driver: {} },
    };
  }

  getOrder(): CarOrder {
    const driver = { driverName: '王师傅', driverLevel: 4.9, driverOrderCount: 1286, driverCard: '京A·D3721' };
    // The later keys replace CONFIRM and the empty driver. `striveTime` stays unset, so
    // `FreePeriod` starts no countdown for this order and cancelling remains free.
    return { ...this.creatOrder(), orderStatus: ECarOrderStatus.WAIT_DRIVER, driver };
  }

  getOrderList(): { amount: number; carOrderVmlist: CarOrder[] } {
    // `amount` counts the orders on all pages, so it must match the list if orders are added here.
    return { amount: 1, carOrderVmlist: [this.getOrder()] };
  }

  getCancelHint(): CancelRule {
    // Fits the sample order: 10% of its estimated price of 31.5 is 3.15. Change them together.
    return { amount: 3.15, proportion: 10 };
  }

  cancelOrder(): CancelReply {
    // `succeeded` looks at `status`, not at `code`. With a fee of 0, the success page offers to
    // call again instead of showing an amount.
    return { code: 200, status: 'SUCCESS', payPrice: 0 };
  }

  pay(): Outcome {
    return { status: 'SUCCESS' };
  }

  apprise(): Outcome {
    return { status: 'SUCCESS' };
  }
}
