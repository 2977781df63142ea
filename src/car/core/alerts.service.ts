import { Injectable, inject } from '@angular/core';
import { Overlays } from '@app/navigation';
import { type CarOrder } from './car-order';

@Injectable({ providedIn: 'root' })
export class AlertsService {
  private readonly overlays = inject(Overlays);

  /** Resolves with false if the user closes the alert without a choice. */
  async confirm(message: string): Promise<boolean> {
    const buttons = [
      { text: '取消', role: 'cancel' },
      { text: '确认', role: 'confirm' },
    ];
    return (await this.overlays.alert({ message, buttons }).closed).role === 'confirm';
  }

  confirmCancel({ from, to }: Pick<CarOrder, 'from' | 'to'>, between = ''): Promise<boolean> {
    return this.confirm(`从${from.displayName}-${to.displayName},${between}您是否确认取消订单？`);
  }

  /** Tells the user why no car is coming. */
  agentCancelHint(message: string, then?: () => void): void {
    this.overlays.alert({ message, backdropDismiss: false, buttons: [{ text: '确认', handler: then }] });
  }

  failure(message: string | undefined): void {
    this.overlays.alert({ message, buttons: ['确定'] });
  }
}
