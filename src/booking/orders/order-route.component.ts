import { Component, input } from '@angular/core';
import { type JourneyKind } from '@shared/booking-kinds';
import { PictureDirective } from '../core/picture.directive';

/** From where to where a flight or a train goes, on the card of a list or a history. */
@Component({
  selector: 'order-route',
  imports: [PictureDirective],
  template: `
    <div class="cf-journey">
      <span>
        <b>{{ from() }}</b>
        <span class="cf-soft">{{ fromPlace() }}</span>
      </span>
      <span class="by cf-soft">
        <img picture="order-{{ kind() }}.svg" alt="" />
        {{ by() }}
      </span>
      <span>
        <b>{{ to() }}</b>
        <span class="cf-soft">{{ toPlace() }}</span>
      </span>
    </div>
  `,
  styles: `
    .cf-journey {
      overflow-wrap: anywhere;
    }
    .by {
      justify-items: center;
      font-size: var(--cf-size-tiny);
    }
    img {
      width: 48px;
      height: 36px;
    }
  `,
})
export class OrderRouteComponent {
  readonly kind = input.required<JourneyKind>();
  /** Cities or stations. */
  readonly from = input.required<string | undefined>();
  readonly to = input.required<string | undefined>();
  /** Airports. */
  readonly fromPlace = input<string>();
  readonly toPlace = input<string>();
  /** The airline and flight, or the train's number. */
  readonly by = input.required<string | undefined>();
}
