import { Component, input, output } from '@angular/core';

/** The button at the end of a password field that shows what was typed, and hides it again. */
@Component({
  selector: 'password-eye',
  template: `
    <button
      type="button"
      class="cf-icon-button"
      aria-label="显示密码"
      [attr.aria-pressed]="!masked()"
      (click)="toggled.emit()"
    >
      <i [class]="masked() ? 'icon-eye-off' : 'icon-eye'"></i>
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      /* The eye itself, not the room around it, ends where the field ends. */
      margin-inline-end: calc(-1 * var(--cf-gap));
      color: var(--cf-grey);
    }
    /* The hint gets that room too. */
    @media (width < 360px) {
      button {
        margin-inline-start: calc(-1 * (var(--cf-gap) + var(--cf-gap-s)));
      }
    }
    :active {
      background: none;
    }
    [aria-pressed='true'] {
      color: var(--cf-sky);
    }
  `,
})
export class PasswordEyeComponent {
  readonly masked = input.required<boolean>();
  readonly toggled = output();
}
