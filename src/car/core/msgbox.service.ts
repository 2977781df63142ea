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

/** The service's message if it is in Chinese, otherwise the default text. */
const failure = (error: unknown) => reasonOr('系统错误,请稍后重试')(new Refusal('', errorText(error)));

/**
 * Creates a `Tap`, which runs a task that the user starts. A failure gets no toast if an alert has already shown it.
 */
export function carTap(options: Pick<TapOptions, 'overlay' | 'failure' | 'outcome'> = {}): Tap {
  const msgbox = inject(MsgboxService);
  return new Tap({ failure, ...options, isTold: wasAlerted, toast: (message) => msgbox.log(message) });
}

/**
 * For requests that must not be sent twice: calling, cancelling and paying. If no reply arrives, the user is sent to
 * the list of rides.
 */
export function rideTap(options: Pick<TapOptions, 'overlay' | 'failure'> = {}): Tap {
  const place = inject(PagePlace);
  const open = async () => {
    if (place.below?.handle === orderListPage) return place.stack.pop();
    await place.stack.push(orderListPage);
    // This page closes even if the list can't be loaded. Otherwise the user could send the request again.
    return place.stack.remove(place.index);
  };
  return carTap({ ...options, outcome: { at: '用车订单', open } });
}
