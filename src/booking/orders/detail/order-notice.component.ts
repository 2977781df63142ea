import { Component, input, output } from '@angular/core';

/** The result of a refund or a change. */
export interface OrderNotice {
  title: string;
  failed: boolean;
  /** The time as a text for the user. */
  updateTime: string;
  /** Names and values, such as the amount or the reason. */
  facts: [name: string, value: string | number | null | undefined][];
}

/** Shown until the user taps 我知道了. Projected content appears before the title. */
@Component({
  selector: 'order-notice',
  template: `
    <div>
      <section class="cf-card padded" role="status" [class.failed]="notice().failed">
        <ng-content />
        <h2><i [class]="notice().failed ? 'icon-prompt' : 'icon-check-mark-block'"></i> {{ notice().title }}</h2>
        <p class="cf-soft cf-number">更新时间：{{ notice().updateTime }}</p>
        <footer>
          <dl class="cf-facts">
            @for (fact of notice().facts; track $index) {
              <div>
                <dt>{{ fact[0] }}</dt>
                <dd>{{ fact[1] }}</dd>
              </div>
            }
          </dl>
          <button type="button" class="cf-button secondary small" (click)="read.emit()">我知道了</button>
        </footer>
      </section>
    </div>
  `,
  styleUrl: './order-notice.component.scss',
  host: { '[class.read]': 'isRead()' },
})
export class OrderNoticeComponent {
  readonly notice = input.required<OrderNotice>();
  readonly isRead = input(false);
  readonly read = output();
}
