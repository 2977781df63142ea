import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { priceModelPage } from '../pages';
import { priceCard } from './price-card';

/** Shows what a booking, a refund or a change is made up of. The opener has worked out the amounts. */
@Component({
  selector: 'price-model-page',
  template: `
    <div class="dialog" [class.booking]="isBooking">
      <section class="cf-card padded" aria-label="费用明细">
        <header class="cf-head">
          <h1>费用明细</h1>
          <span class="cf-soft">{{ card.note }}</span>
        </header>
        @for (group of card.groups; track group) {
          <dl>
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
            <p>
              {{ total.label }} <span class="cf-amount">{{ total.amount }}</span>
            </p>
          }
        }
      </section>
      <button type="button" class="cf-icon-button" aria-label="关闭" (click)="dismiss()">
        <i class="icon-shut"></i>
      </button>
    </div>
  `,
  styleUrl: './price-model.page.scss',
})
export class PriceModelPage {
  private readonly params = pageParams(priceModelPage);
  private readonly modal = inject(ModalRef);

  protected readonly card = priceCard(this.params);
  protected readonly isBooking = !this.params.priceType;

  dismiss(): void {
    void this.modal.close();
  }
}
