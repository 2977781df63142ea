/*
 * Switches between two buttons according to `code().showCount`. A click only emits `send` and
 * starts no countdown here: the parent must start it on the same `SmsCode`, whose `beginNum` is
 * then displayed as the seconds.
 */
import { Component, input, output } from '@angular/core';
import { type SmsCode } from './sms-code';

/** The button 获取验证码, which becomes a countdown: `<get-code [code]="code" (send)="sendCode()" />`. */
@Component({
  selector: 'get-code',
  template: `
    @if (code().showCount) {
      <button type="button" class="cf-button quiet small cf-number" disabled>{{ code().beginNum }}s</button>
    } @else {
      <button type="button" class="cf-button quiet small" (click)="send.emit()">获取验证码</button>
    }
  `,
  styles: `
    button {
      /* Aligns the button's text with the right edge of the fields. */
      margin-inline-end: calc(-1 * var(--cf-gap));
    }
  `,
})
export class GetCodeComponent {
  readonly code = input.required<SmsCode>();
  readonly send = output();
}
