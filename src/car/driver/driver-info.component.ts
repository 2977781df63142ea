import { Component, input } from '@angular/core';
import { type ShownDriver } from '../core/car-order';
import { EAgentText, EBusinessCarTypeText } from '../core/car.enums';
import { LoggerComponent } from '../core/logger.component';
import { logoOf } from '../core/pictures';

@Component({
  selector: 'driver-info',
  templateUrl: './driver-info.component.html',
  styleUrl: './driver-info.component.scss',
})
export class DriverInfoComponent extends LoggerComponent {
  readonly driver = input<ShownDriver>({});
  /** Whether the passenger can call the driver. */
  readonly isShow = input(true);

  protected readonly logName = '司机详情';
  protected readonly agentNames = EAgentText;
  protected readonly typeNames = EBusinessCarTypeText;
  protected readonly logoOf = logoOf;
  /** The address of a portrait that couldn't be loaded. */
  protected broken?: string;

  protected get portrait(): string {
    const { driverAvatar } = this.driver();
    return driverAvatar && driverAvatar !== this.broken ? driverAvatar : 'assets/images/driver.svg';
  }
}
