/*
 * Takes an order from the tap on cancel to the result. The tap fetches the current fee, asks for
 * consent in an alert or in the fee dialog, and only then sends the cancellation. A refusal by the
 * service is thrown as an error, which ends the sequence. Success leaves as an event or replaces
 * this page with the success page. The countdown of the free period runs beside this, from the
 * first view until the component is destroyed.
 */
import { type AfterViewInit, Component, type OnDestroy, booleanAttribute, inject, input, output } from '@angular/core';
import { Overlays, PagePlace } from '@app/navigation';
import { settings } from '@settings';
import { reasonOr } from '@shared/error-text';
import { Refusal } from '@shared/refusal';
import { AlertsService } from '../core/alerts.service';
import { type CarOrder, type ShownStatus } from '../core/car-order';
import { ECarOrderStatus } from '../core/car.enums';
import { type CancelReply, CarService, succeeded } from '../core/car.service';
import { LoggerComponent } from '../core/logger.component';
import { carTap, rideTap } from '../core/msgbox.service';
import { cancelModelPage, cancelSuccessPage } from '../pages';
import { FreePeriod } from './free-period';

/** The buttons below the driver's card: for help, and for cancelling until the driver arrives. */
@Component({
  selector: 'service-cancel',
  templateUrl: './service-cancel.component.html',
  styleUrl: './service-cancel.component.scss',
})
export class ServiceCancelComponent extends LoggerComponent implements AfterViewInit, OnDestroy {
  readonly order = input.required<CarOrder>();
  /**
   * The status can change inside this shared object, so the getters below read it anew each time
   * instead of keeping a copy.
   */
  readonly carOrder = input.required<ShownStatus>();
  /** If true, a cancellation emits `isCancel` instead of opening the success page. */
  readonly orderPage = input(false, { transform: booleanAttribute });
  readonly isCancel = output<true>();

  protected readonly logName = '服务取消';
  protected override readonly logsEntering = true;
  private readonly place = inject(PagePlace);
  private readonly overlays = inject(Overlays);
  private readonly cars = inject(CarService);
  private readonly alerts = inject(AlertsService);

  /** Busy while the app asks the user and cancels the order. */
  protected readonly asking = carTap();
  /**
   * Covers just the request, so its overlay appears after the user has agreed and not behind the
   * question.
   */
  private readonly cancelling = rideTap({ overlay: '取消中...', failure: reasonOr('订单取消失败') });
  protected readonly period = new FreePeriod();
  protected readonly servicePhone = settings.customerServicePhone;

  protected get isRiding(): boolean {
    return this.carOrder().carOrderStatus === ECarOrderStatus.DRIVERING;
  }

  /**
   * Excludes just two statuses. WAIT_DRIVER gives true, but so does FINISH, so this alone doesn't
   * prove that the order is still open.
   */
  protected get canCancel(): boolean {
    return !this.isRiding && this.carOrder().carOrderStatus !== ECarOrderStatus.DRIVER_ARRIVE;
  }

  ngAfterViewInit(): void {
    // Required inputs can't be read in the constructor, but are set by now. The time is read once:
    // a later change of `order` doesn't restart the countdown.
    this.period.countDownTimer(this.order().striveTime);
  }

  ngOnDestroy(): void {
    // Otherwise the interval would go on without the component until the free period ends. If no
    // timer was started, this does nothing.
    this.period.stop();
  }

  protected cancel(): void {
    void this.asking.run(async () => {
      if (await this.agrees()) await this.cancelOrder();
    });
  }

  /** Asks whether to cancel the order, and shows the fee if there is one. */
  private async agrees(): Promise<boolean> {
    // The fee depends on the moment, so it is fetched for each attempt. The local countdown has no
    // part in this decision.
    const cancelRule = await this.cars.getCancelRule(this.order().id);
    // An amount of 0 needs only the plain question, and so does the text "0.00", which the
    // comparison converts to 0. An amount of 3.5 or a missing one goes on to the fee dialog.
    if (cancelRule.amount != null && cancelRule.amount <= 0) return this.alerts.confirmCancel(this.order());
    // Only the confirm button closes the dialog with data. Any other way of closing it gives
    // undefined, which becomes false.
    return !!(await this.overlays.modal(cancelModelPage, { cancelRule }, { cover: 'clear' }).closed).data;
  }

  private async cancelOrder(): Promise<void> {
    // Declared outside the callback, because `run` only tells whether it succeeded, while the fee
    // in the reply is needed afterwards.
    let reply: CancelReply = {};
    const isCancelled = await this.cancelling.run(async () => {
      reply = await this.cars.cancelOrder(this.order());
      // A reply without an error code can still be a refusal. Throwing makes `run` treat it as a
      // failure.
      if (!succeeded(reply)) throw new Refusal('', reply.message ?? '');
    });
    if (!isCancelled) return;
    if (this.orderPage()) this.isCancel.emit(true);
    else await this.place.giveWayTo(cancelSuccessPage, { payPrice: reply.payPrice ?? 0 });
  }
}
