/*
 * Shows a card for each trip handed over by the map page, leaving out the companions' own records.
 * A card with companions has a button that unfolds the people of the trip. All parties start
 * loading when the page opens, not when a card is unfolded.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { TitleBarComponent } from '@ui/title-bar.component';
import { staffMapTpPage } from '../pages';
import { ownRecords } from './mapped-trips';
import { TravellerRowComponent } from './traveller-row.component';
import { TripCardComponent } from './trip-card.component';
import { TripStatisticsService } from './trip-statistics.service';

/** The trips to one city. */
@Component({
  imports: [IonContent, TitleBarComponent, TravellerRowComponent, TripCardComponent],
  template: `
    <ion-header heading="员工分布" />
    <ion-content>
      @for (card of cards; track card) {
        <staff-trip-card [trip]="card.trip">
          @if (card.trip.accompanyList.length) {
            <button
              foot
              type="button"
              class="cf-icon-button"
              aria-label="同行人员"
              [attr.aria-expanded]="card.dropDown"
              (click)="card.dropDown = !card.dropDown"
            >
              <i [class]="card.dropDown ? 'icon-drop-up' : 'icon-drop-down'"></i>
            </button>
          }
          @if (card.dropDown) {
            @for (person of card.party.value; track $index) {
              <traveller-row [traveller]="person" />
            }
          }
        </staff-trip-card>
      }
    </ion-content>
  `,
  styles: `
    [foot] {
      margin-block: calc(-1 * var(--cf-gap));
      color: var(--cf-action-text);
    }
  `,
})
export class StaffMapTpPage implements OnInit {
  private readonly statistics = inject(TripStatisticsService);

  /**
   * Built once, because the template tracks the cards by identity and each card holds its own
   * `dropDown`. A getter would create new objects at every check, losing the open state and the
   * loaded parties. Several cards can be open at the same time.
   */
  protected readonly cards = ownRecords(pageParams(staffMapTpPage).tripPlans).map((trip) => ({
    trip,
    dropDown: false,
    party: new LoadedRecord(() => this.statistics.partyOf(trip)),
  }));

  ngOnInit(): void {
    // Starts the requests side by side without waiting. The button depends on `accompanyList`, so
    // a card can be unfolded before its party has arrived and shows no people until then.
    for (const { party } of this.cards) void party.reload();
  }
}
