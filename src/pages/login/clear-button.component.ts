import { Component, input } from '@angular/core';

/** The button at the end of a field that empties it: `<clear-button of="新密码" (click)="clearInput('newPwd')" />`. */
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
      /* Aligns the icon with the end of the field, without the space around the icon. */
      margin-inline-end: calc(-1 * var(--cf-gap));
    }
  `,
})
export class ClearButtonComponent {
  readonly of = input.required<string>();
}
