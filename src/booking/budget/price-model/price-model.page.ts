/*
 * Shows a price breakdown as a closable card. The breakdown comes from the page's params and is
 * turned into texts once, when the page is created, so the template only loops over finished
 * groups and lines.
 */
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { ClosableCardComponent } from '../../core/closable-card.component';
import { priceModelPage } from '../pages';
import { priceCard } from './price-card';

@Component({
  selector: 'price-model-page',
  imports: [ClosableCardComponent],
  template: `
    <closable-card heading="费用明细">
      @if (card.note) {
        <p class="cf-soft">{{ card.note }}</p>
      }
      @for (group of card.groups; track group) {
        <dl [class.long]="isBooking">
          @for (line of group.lines; track line) {
            <div>
              <dt>{{ line.label }}</dt>
              <dd>
                <b>{{ line.amount }}</b>{{ line.times }}
              </dd>
            </div>
          }
        </dl>
        @if (group.total; as total) {
          <p class="total">
            {{ total.label }} <span class="cf-amount">{{ total.amount }}</span>
          </p>
        }
      }
    </closable-card>
  `,
  styleUrl: './price-model.page.scss',
})
export class PriceModelPage {
  /**
   * Must stay above the next two fields, because field initialisers run from top to bottom and
   * both read it.
   */
  private readonly params = pageParams(priceModelPage);
  protected readonly card = priceCard(this.params);
  /**
   * True for a `priceType` of 0, so refunds and changes don't get the `long` class.
   */
  protected readonly isBooking = !this.params.priceType;
}
