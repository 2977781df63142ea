/*
 * Draws a journey as its start, the means of travel with a picture, and its end. It only displays
 * its inputs, and the name of the picture is built from `kind`.
 */
import { Component, input } from '@angular/core';
import { type JourneyKind } from '@shared/booking-kinds';
import { PictureDirective } from '../core/picture.directive';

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
  /**
   * With 'train', the picture is `order-train.svg`, so a new kind needs a file named in the same
   * way.
   */
  readonly kind = input.required<JourneyKind>();
  /** The names of cities or stations. */
  readonly from = input.required<string | undefined>();
  /**
   * Has to be bound, but may be undefined; the name is then left blank.
   */
  readonly to = input.required<string | undefined>();
  /** The names of airports. */
  readonly fromPlace = input<string>();
  /**
   * May be left out where there is no airport, as for a train.
   */
  readonly toPlace = input<string>();
  /** The airline and the flight number, or the number of the train. */
  readonly by = input.required<string | undefined>();
}
