import { Injectable, inject } from '@angular/core';
import { PagePlace, Tap, type TapOptions } from '@app/navigation';
import { errorText, reasonOr } from '@shared/error-text';
import { Refusal } from '@shared/refusal';
import { Toasts } from '@ui/toast/toasts';
import { orderListPage } from '../pages';
import { wasAlerted } from './http/car.interceptor';

/** The short messages of the car pages. */
@Injectable({ providedIn: 'root' })
export class MsgboxService extends Toasts {
  protected readonly duration = 1000;
}

/** Told by a tap without a text of its own. The service's English is not for the user there either. */
const failure = (error: unknown) => reasonOr('系统错误,请稍后重试')(new Refusal('', errorText(error)));

/** A `Tap` with the package's toast. It keeps quiet about a failure that an alert has shown already. */
export function carTap(options: Pick<TapOptions, 'overlay' | 'failure' | 'outcome'> = {}): Tap {
  const msgbox = inject(MsgboxService);
  return new Tap({ failure, ...options, isTold: wasAlerted, toast: (message) => msgbox.log(message) });
}

/** For what must not reach the car service twice: to call, to cancel, to pay. What came of it stands with the rides. */
export function rideTap(options: Pick<TapOptions, 'overlay' | 'failure'> = {}): Tap {
  const place = inject(PagePlace);
  const open = async () => {
    if (place.below?.handle === orderListPage) return place.stack.pop();
    await place.stack.push(orderListPage);
    // Also where the rides can't be had: whoever stayed here might do it once more.
    return place.stack.remove(place.index);
  };
  return carTap({ ...options, outcome: { at: '用车订单', open } });
}
