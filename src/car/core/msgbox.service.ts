import { Injectable, inject } from '@angular/core';
import { PagePlace, Tap, type TapOptions } from '@app/navigation';
import { errorText, reasonOr } from '@shared/error-text';
import { Refusal } from '@shared/refusal';
import { Toasts } from '@ui/toast/toasts';
import { orderListPage } from '../pages';
import { wasAlerted } from './http/car.interceptor';

@Injectable({ providedIn: 'root' })
export class MsgboxService extends Toasts {
  protected readonly duration = 1000;
}

/** The text for a failure if the `Tap` has no text of its own. A message of the service in English isn't shown. */
const failure = (error: unknown) => reasonOr('系统错误,请稍后重试')(new Refusal('', errorText(error)));

/**
 * A `Tap`, which runs the task that a tap of the user starts, for the car pages. A failure gets no toast if an alert
 * has already shown it.
 */
export function carTap(options: Pick<TapOptions, 'overlay' | 'failure' | 'outcome'> = {}): Tap {
  const msgbox = inject(MsgboxService);
  return new Tap({ failure, ...options, isTold: wasAlerted, toast: (message) => msgbox.log(message) });
}

/**
 * A `Tap` for requests that must not be sent twice: calling, cancelling and paying. Without an answer, it leads the
 * user to the list of rides.
 */
export function rideTap(options: Pick<TapOptions, 'overlay' | 'failure'> = {}): Tap {
  const place = inject(PagePlace);
  const open = async () => {
    if (place.below?.handle === orderListPage) return place.stack.pop();
    await place.stack.push(orderListPage);
    // This page is closed even if the list can't be loaded. Otherwise the user could send the request again.
    return place.stack.remove(place.index);
  };
  return carTap({ ...options, outcome: { at: '用车订单', open } });
}
