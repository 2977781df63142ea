/*
 * Keeps one input and the two-way `email` model in step: typing stores the trimmed text, and the
 * model's value is bound back to the input. It doesn't judge the address.
 */
import { Component, model } from '@angular/core';

/** The supplier sends the confirmation to this address. */
@Component({
  selector: 'email-field',
  template: `
    <section class="cf-card">
      <label class="cf-field">
        <span>邮箱</span>
        <input
          #field
          inputmode="email"
          autocomplete="email"
          autocapitalize="off"
          placeholder="请填写邮箱,接收预订成功信息"
          [value]="email()"
          (input)="email.set(field.value.trim())"
        />
      </label>
    </section>
  `,
  styles: '.cf-field > span:first-child { width: auto }',
})
export class EmailFieldComponent {
  readonly email = model('');
}
