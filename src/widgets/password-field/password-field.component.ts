import { Component, booleanAttribute, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';

/**
 * A form row: `<password-field label="登录密码" [(typed)]="form.pwd" />`. Content of the element is placed at the end of
 * the row.
 */
@Component({
  selector: 'password-field',
  imports: [FormsModule],
  template: `
    <label class="cf-field" [class.required]="required()">
      <span>{{ label() }}</span>
      <input
        [name]="name()"
        [type]="readable() ? 'text' : 'password'"
        [autocomplete]="chosen() ? 'new-password' : 'current-password'"
        [placeholder]="hint()"
        [(ngModel)]="typed"
      />
      <ng-content />
    </label>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class PasswordFieldComponent {
  readonly typed = model.required<string>();
  readonly label = input.required<string>();
  readonly hint = input('');
  /** Set for a new password, so the browser doesn't suggest a saved one. */
  readonly chosen = input(false, { transform: booleanAttribute });
  readonly readable = input(false);
  readonly name = input('password');
  readonly required = input(false, { transform: booleanAttribute });
}
