/*
 * Lays out the contact details shared by the customer service pages. The calling page supplies the
 * text as projected content and the image through `code`, while the phone number comes from the
 * settings.
 */
import { Component, input } from '@angular/core';
import { settings } from '@settings';

@Component({
  selector: 'service-contact',
  template: `
    <section class="cf-card padded">
      <ng-content />
      <img [src]="code()" width="220" height="220" alt="二维码" />
    </section>
    <section class="cf-card">
      <div class="cf-row">
        <span>客服电话</span>
        <a class="main cf-number" [href]="'tel:' + phone">{{ phone }}<small>(工作日9点-18点)</small></a>
      </div>
    </section>
  `,
  styles: `
    .cf-card.padded {
      display: grid;
      gap: var(--cf-gap-s);
    }
    img {
      justify-self: center;
    }
    a {
      text-align: end;
    }
  `,
})
export class ServiceContactComponent {
  /** The URL of the QR code for a chat group. */
  readonly code = input.required<string>();

  /**
   * Used both as the visible text and in the `tel:` link.
   */
  protected readonly phone = settings.customerServicePhone;
}
