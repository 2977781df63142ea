/*
 * Joins a text input and the request button in one label. The typed text flows to the parent
 * through the two-way `typed`, and the button's `send` is passed on, so the parent requests the
 * code and owns the `SmsCode` that both components share.
 */
import { Component, booleanAttribute, input, model, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { GetCodeComponent } from './get-code.component';
import { type SmsCode } from './sms-code';

/** A form row for an SMS code: `<code-field [(typed)]="form.msgCode" [code]="code" (send)="sendCode()" />`. */
@Component({
  selector: 'code-field',
  imports: [FormsModule, GetCodeComponent],
  template: `
    <label class="cf-field" [class.required]="required()">
      <span>验证码</span>
      <input
        name="msgCode"
        inputmode="numeric"
        autocomplete="one-time-code"
        placeholder="请输入验证码"
        [(ngModel)]="typed"
      />
      <get-code [code]="code()" (send)="send.emit()" />
    </label>
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class CodeFieldComponent {
  readonly typed = model.required<string>();
  readonly code = input.required<SmsCode>();
  /**
   * The bare attribute counts as true. It only sets a class on the label and adds no validator.
   */
  readonly required = input(false, { transform: booleanAttribute });
  readonly send = output();
}
