/*
 * Lists the guests of a hotel order with one room each, numbered from 1 in the order of
 * `customerList`; tracking by index allows two guests with the same name.
 */
import { Component, input } from '@angular/core';

@Component({
  selector: 'check-in-person',
  template: `
    <section class="cf-card">
      <h2 class="cf-head">入住人</h2>
      <dl class="cf-facts">
        @for (guest of customerList(); track $index) {
          <div>
            <dt>房间{{ $index + 1 }}</dt>
            <dd>{{ guest.customerName }}</dd>
          </div>
        }
      </dl>
      <p class="cf-quiet">以上为酒店记录的旅客姓名</p>
    </section>
  `,
  styles: 'p { padding: 0 var(--cf-gap-l) var(--cf-gap); font-size: var(--cf-size-tiny) }',
})
export class CheckInPersonComponent {
  readonly customerList = input.required<readonly { customerName: string }[]>();
}
