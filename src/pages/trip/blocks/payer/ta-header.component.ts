/*
 * Reads the payer from the trip's `query` and shows it through `ProjectComponent` inside a button.
 * A tap opens the travellers page as a modal, which gets the trip, its travellers and the id of
 * its travel policy.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Overlays, Tap } from '@app/navigation';
import { type TripQuery } from '@models/trip/trip-query';
import { asRecord } from '@shared/as-record';
import { travellerInfoShowPage } from '../pages';
import type { ShownTrip } from './traveller-info-show.page';
import { ProjectComponent } from './project.component';

/** Shows who pays for a trip. A tap opens the list of travellers. */
@Component({
  selector: 'ta-header',
  imports: [ProjectComponent],
  template: `
    <button type="button" class="cf-card" (click)="showTravellerInfo($event)">
      <project [project]="query() ?? {}"><i class="icon-drop-right"></i></project>
    </button>
  `,
  styles: ':host { display: block }',
})
export class TaHeaderComponent {
  readonly approve = input.required<ShownTrip>();

  private readonly overlays = inject(Overlays);
  private readonly opening = new Tap();
  /**
   * The template replaces a missing query with `{}`, so the row and its arrow stay visible and the
   * travellers can still be opened.
   */
  protected readonly query = computed(() => asRecord<TripQuery>(this.approve().query));

  protected showTravellerInfo(tap: Event): Promise<boolean> {
    // Keeps the tap from also triggering click handlers on elements around this component.
    tap.stopPropagation();
    tap.preventDefault();
    const trip = this.approve();
    // A trip without a staff snapshot opens the page with an empty list.
    const params = { trip, travellers: trip.staffListSnapshot ?? [], policyId: this.query()?.travelPolicyId ?? '' };
    return this.opening.open(() => this.overlays.modal(travellerInfoShowPage, params).opened);
  }
}
