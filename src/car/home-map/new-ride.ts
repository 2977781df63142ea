import { type Position } from '../core/car-order';
import { EBusinessCarType, type EOrderType } from '../core/car.enums';
import { type CarUser } from '../core/host-config';
import { type DepartArrivePlace, type NewRide } from '../core/ride-requests';
import { pickedTimeIn } from '../core/times';

interface FilledForm {
  cityId: string;
  orderType: EOrderType;
  departArrivePlace: DepartArrivePlace;
  /** The user's position. */
  orderLoaction: Position;
  /** A chosen departure time is sent even if the user changes to an immediate ride. */
  takeCarTime?: string;
}

/** The requests contain the form's own place objects, so don't change these objects. */
export function getParams(form: FilledForm, { name, mobile }: CarUser, deviceUUID: string): NewRide {
  const { cityId, orderType, departArrivePlace, orderLoaction, takeCarTime } = form;
  const { departPlace: from, arrivePlace: to } = departArrivePlace;
  return {
    departArrivePlace,
    callParam: {
      cityId,
      orderType,
      departTime: takeCarTime ?? '',
      fromLocation: from,
      toLocation: to,
      carType: EBusinessCarType.ORDINARY_EXPRESS,
    },
    creatOrderParam: {
      cityId,
      from,
      to,
      orderLocation: { longitude: orderLoaction.longitude, latitude: orderLoaction.latitude },
      passengers: [{ name, phone: mobile }],
      orderType,
      isInsteadCall: false,
      isInsured: false,
      carType: '',
      estimatePrice: 0,
      agents: [],
      departAt: convertDateToTimezone(takeCarTime),
      remark: '',
      deviceUUID,
      appTime: new Date(),
    },
  };
}

/** ISO text with the offset of `zone`, by default China's time zone. */
export function convertDateToTimezone(picked: string | undefined, zone?: string): string | undefined {
  return picked ? pickedTimeIn(picked, zone).format() : undefined;
}
