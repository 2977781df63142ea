import { Component, input } from '@angular/core';
import { ServiceCancelComponent } from '../cancel/service-cancel.component';
import { type CarOrder, type ShownDriver, type ShownStatus } from '../core/car-order';
import { LoggerComponent } from '../core/logger.component';
import { DriverInfoComponent } from './driver-info.component';

/** The panel below the map while the order has a driver. */
@Component({
  selector: 'taxi-info',
  imports: [DriverInfoComponent, ServiceCancelComponent],
  template: `
    <driver-info [driver]="driver()" />
    <service-cancel [order]="order()" [carOrder]="carOrder()" />
  `,
})
export class TaxiInfoComponent extends LoggerComponent {
  readonly order = input.required<CarOrder>();
  readonly carOrder = input.required<ShownStatus>();
  readonly driver = input.required<ShownDriver>();

  protected readonly logName = '车型信息';
  protected override readonly logsEntering = true;
}
