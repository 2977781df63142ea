/*
 * Draws one trip as a card: the traveller row on top, then the city with the route, the period and
 * the reason. Everything shown comes from the single trip input; the card loads nothing itself.
 * Parents can project content in three places, and whatever carries neither marker lands below the
 * facts.
 */
import { Component, input } from '@angular/core';
import { type MappedTrip } from './mapped-trips';
import { TravellerRowComponent } from './traveller-row.component';

/** Shows a trip. Content marked `head` goes next to the name, content marked `foot` after the reason. */
@Component({
  selector: 'staff-trip-card',
  imports: [TravellerRowComponent],
  template: `
    @let shown = trip();
    <traveller-row [traveller]="shown.staff" [companions]="shown.accompanyList.length"
      ><ng-content select="[head]"
    /></traveller-row>
    <div class="facts">
      <p>
        <i class="icon-location"></i> <b>{{ shown.city?.name }}</b> <span class="cf-soft">{{ shown.route }}</span>
      </p>
      <p class="cf-soft cf-number">时间：&nbsp;&nbsp;{{ shown.startAt }}&nbsp;至&nbsp;{{ shown.endAt }}</p>
      <div class="last">
        <p class="cf-soft">事由：&nbsp;&nbsp;{{ shown.reason }}</p>
        <ng-content select="[foot]" />
      </div>
    </div>
    <ng-content />
  `,
  styles: `
    .facts {
      display: grid;
      gap: var(--cf-gap-xs);
      padding: 0 var(--cf-gap-l) var(--cf-gap);
      font-size: var(--cf-size-small);
      overflow-wrap: anywhere;
    }
    b {
      margin-inline: var(--cf-gap-xs) var(--cf-gap-s);
    }
    .last {
      display: flex;
      justify-content: space-between;
      gap: var(--cf-gap-s);
    }
  `,
  host: { class: 'cf-card', role: 'article' },
})
export class TripCardComponent {
  /**
   * Required, so a template that leaves it out doesn't compile. The trip may lack a city, and its
   * name then stays blank.
   */
  readonly trip = input.required<MappedTrip>();
}
