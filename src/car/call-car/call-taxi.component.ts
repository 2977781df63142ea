import { Component, input, linkedSignal, output } from '@angular/core';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { type ShownStatus } from '../core/car-order';
import { EAgentText, type EBusinessCarType, EBusinessCarTypeText, ECarOrderStatus } from '../core/car.enums';
import { type Offer, type OfferGroup } from '../core/estimates';
import { LoggerComponent } from '../core/logger.component';
import { logoOf } from '../core/pictures';
import { type OrderRequest } from '../core/ride-requests';
import { choseOnly, choseTaxi } from './ticks';

/**
 * Shows the offers for a ride. Once the user has ordered one, shows a button to cancel the order. The page sends the
 * requests, because this panel can disappear before the reply.
 */
@Component({
  selector: 'call-taxi',
  imports: [AmountPipe],
  templateUrl: './call-taxi.component.html',
  styleUrl: './call-taxi.component.scss',
})
export class CallTaxiComponent extends LoggerComponent {
  /** Never empty: the panel first shows the first ride type. */
  readonly taxiList = input.required<OfferGroup[]>();
  /** The panel writes the user's choice into this object, which belongs to the page. */
  readonly creatOrderParam = input.required<OrderRequest>();
  readonly carOrder = input.required<ShownStatus>();
  readonly callWanted = output<EBusinessCarType>();
  readonly cancelWanted = output();

  protected readonly logName = '开始用车';
  protected override readonly logsEntering = true;
  protected readonly states = ECarOrderStatus;
  protected readonly typeNames = EBusinessCarTypeText;
  protected readonly agentNames = EAgentText;
  protected readonly logoOf = logoOf;
  protected readonly current = linkedSignal(() => this.taxiList()[0]);

  protected changeCarType(group: OfferGroup): void {
    this.current.set(group);
    this.creatOrderParam().carType = group.type;
    this.resetCarFlag();
  }

  protected choseTaxi(offer: Offer): void {
    choseTaxi(offer, this.taxiList(), this.creatOrderParam());
  }

  private resetCarFlag(): void {
    choseOnly([], this.taxiList(), this.creatOrderParam());
  }
}
