import { inject } from '@angular/core';
import { Tap, type TapOptions } from '@app/navigation';
import { wasAlerted } from './http/booking.interceptor';
import { LoadingService } from './loading.service';
import { MsgboxService } from './msgbox.service';

/**
 * Creates a `Tap`, which runs the tasks that the user starts with a tap, with the toast and overlay of the booking
 * pages. A failure that an alert has already shown gets no toast.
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
