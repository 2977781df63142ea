/*
 * Draws one voucher with its name and its last valid day, and marks it with 新 while its status is
 * `NEW`. The content that the parent puts inside the element lands on the stub, so the parent
 * decides what can be done with the voucher.
 */
import { Component, input } from '@angular/core';
import { TimePipe } from '@ui/pipes/time.pipe';
import { type Card } from '../mall';
import { ECardStatus } from '../mall.enums';

/** A voucher. Pages put a button or a tag inside. */
@Component({
  selector: 'mall-card',
  imports: [TimePipe],
  template: `
    @if (card().status === ECardStatus.NEW) {
      <span class="new">新</span>
    }
    <span class="text">
      <b>{{ card().goodsName }}</b>
      <small class="cf-soft">有效期{{ card().endDate | time: 'YYYY年MM月DD日' }}</small>
    </span>
    <span class="stub"><ng-content /></span>
  `,
  styleUrl: './card.component.scss',
  host: { class: 'cf-card', role: 'article' },
})
export class CardComponent {
  readonly card = input.required<Card>();
  /**
   * A template can read only members of its class, so the enum needs this field.
   */
  protected readonly ECardStatus = ECardStatus;
}
