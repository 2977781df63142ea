/*
 * Draws a person's avatar and name, followed by either their mobile number or the size of their
 * party. The input `companions` alone chooses between the two forms.
 */
import { Component, input } from '@angular/core';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { type Traveller } from './mapped-trips';

/**
 * Shows a button to call the traveller. With `companions`, shows the number of people and the projected content
 * instead.
 */
@Component({
  selector: 'traveller-row',
  imports: [AvatarComponent],
  template: `
    @let staff = traveller();
    <avatar [staff]="staff" />
    @if (companions()) {
      <span class="main"
        ><b>{{ staff?.name }}</b
        >&ngsp;<span class="cf-tag">共{{ companions() + 1 }}人</span></span
      >
      <ng-content />
    } @else {
      <span class="main"
        ><b>{{ staff?.name }}</b
        ><small class="cf-number">{{ staff?.mobile }}</small></span
      >
      @if (staff?.mobile; as mobile) {
        <a class="cf-icon-button" [href]="'tel:' + mobile" [attr.aria-label]="'致电' + (staff?.name ?? '')">
          <i class="icon-phone"></i>
        </a>
      }
    }
  `,
  styles: `
    a,
    a:active {
      background: var(--cf-action-wash);
      color: var(--cf-action-text);
      font-size: 1.125rem;
    }
  `,
  host: { class: 'cf-row' },
})
export class TravellerRowComponent {
  /**
   * May be missing, for example while it is unknown who travels. The name then stays blank, and
   * without a mobile number there is no call button.
   */
  readonly traveller = input<Traveller | null>();
  /**
   * Doesn't count the traveller, so 2 is shown as 3 people. With 0, the default, content placed
   * inside the element isn't shown.
   */
  readonly companions = input(0);
}
