/*
 * Draws an eye button that shows whether a password is hidden and reports clicks on it. It keeps
 * no state: the parent passes in `masked`, and on `toggled` must flip its own flag and pass it in
 * again. Otherwise, neither the icon nor `aria-pressed` changes.
 */
import { Component, input, output } from '@angular/core';

/** Stands at the end of a password field. */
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
      <svg class="cf-icon" viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="masked() ? shutEye : openEye" /></svg>
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      /* Aligns the eye, not the button, with the end of the field. */
      margin-inline-end: calc(-1 * var(--cf-gap));
      color: var(--cf-grey);
    }
    /*
     * On narrow phones, the placeholder may extend under the left edge of the button. With large text (1rem ≥ 20px),
     * the field has a line of its own, so the margin is 0.
     */
    @media (width < 375px) {
      button {
        margin-inline-start: clamp(-1 * (var(--cf-gap) + var(--cf-gap-s)), (1rem - 20px) * 99, 0px);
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
  /**
   * While this is true, the eye is shut and `aria-pressed` is false, since pressed means that the
   * password is visible.
   */
  readonly masked = input.required<boolean>();
  readonly toggled = output();

  protected readonly openEye =
    'M2.06 12.35a1 1 0 0 1 0-.7 10.75 10.75 0 0 1 19.88 0 1 1 0 0 1 0 .7 10.75 10.75 0 0 1-19.88 0M9 12a3 3 0 1 0 6 0 3 3 0 1 0-6 0';
  /**
   * The last part, `M2 2l20 20`, is the stroke through the eye, from (2, 2) to (22, 22) in the 24
   * by 24 view box.
   */
  protected readonly shutEye =
    'M10.73 5.08a10.74 10.74 0 0 1 11.21 6.57 1 1 0 0 1 0 .7 10.8 10.8 0 0 1-1.45 2.49M14.08 14.16a3 3 0 0 1-4.24-4.24M17.48 17.5a10.75 10.75 0 0 1-15.42-5.15 1 1 0 0 1 0-.7 10.75 10.75 0 0 1 4.45-5.14M2 2l20 20';
}
