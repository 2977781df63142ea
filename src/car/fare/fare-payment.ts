import { inject } from '@angular/core';
import { PagePlace } from '@app/navigation';
import { reasonOr } from '@shared/error-text';
import { Refusal } from '@shared/refusal';
import { CarService, succeeded } from '../core/car.service';
import { rideTap } from '../core/msgbox.service';
import { paySuccessPage } from '../pages';

/** Confirms the fare after a ride. Needs an injection context. */
export class FarePayment {
  private readonly cars = inject(CarService);
  private readonly place = inject(PagePlace);
  private readonly tap = rideTap();

  /** `failure` is the text for the user if the service gives no reason. */
  constructor(private readonly failure: string) {}

  get paying(): boolean {
    return this.tap.busy;
  }

  async payOrder(orderId: string): Promise<void> {
    const { failure } = this;
    await this.tap.run(
      async () => {
        const reply = await this.cars.costConfirmation(orderId);
        if (!succeeded(reply)) throw new Refusal('', reply.message ?? '');
        await this.place.giveWayTo(paySuccessPage, { orderId });
      },
      { failure: reasonOr(failure) },
    );
  }
}
