import { inject } from '@angular/core';
import { Tap, type TapOptions } from '@app/navigation';
import { wasAlerted } from './http/booking.interceptor';
import { LoadingService } from './loading.service';
import { MsgboxService } from './msgbox.service';

/**
 * A `Tap`, which runs the task that a tap of the user starts, with the toast and overlay of the booking pages. A
 * failure gets no toast if an alert has already shown it.
 */
export function bookingTap({ overlay, isTold, toast, ...others }: Omit<TapOptions, 'warn'> = {}): Tap {
  const msgbox = inject(MsgboxService);
  const loading = inject(LoadingService);
  return new Tap({
    ...others,
    overlay:
      typeof overlay === 'string'
        ? { start: () => loading.show({ str: overlay }), end: () => loading.hide() }
        : overlay,
    isTold: (error) => wasAlerted(error) || !!isTold?.(error),
    toast: toast ?? ((message) => msgbox.log(message)),
  });
}
