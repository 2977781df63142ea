/*
 * Draws the icon button that empties a field. It changes no value itself: the click bubbles up to
 * the host element, where the parent's click handler does the clearing.
 */
import { Component, input } from '@angular/core';

/** Stands at the end of a field: `<clear-button of="新密码" (click)="clearInput('newPwd')" />`. */
@Component({
  selector: 'clear-button',
  template: `
    <button type="button" class="cf-icon-button" [attr.aria-label]="'清空' + of()">
      <i class="icon-shut cf-quiet"></i>
    </button>
  `,
  styles: `
    :host {
      display: contents;
    }
    button {
      /* Aligns the icon, not the button, with the end of the field. */
      margin-inline-end: calc(-1 * var(--cf-gap));
    }
  `,
})
export class ClearButtonComponent {
  /**
   * Completes the button's accessible name: 新密码 gives 清空新密码.
   */
  readonly of = input.required<string>();
}
