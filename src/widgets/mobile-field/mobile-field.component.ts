import { Component, booleanAttribute, input, model } from '@angular/core';
import { FormsModule } from '@angular/forms';

/**
 * A form row: `<mobile-field hint="请输入11位手机号" [(typed)]="form.mobile" />`. Content of the element is placed at the end
 * of the row.
 */
@Component({
  selector: 'mobile-field',
  imports: [FormsModule],
  template: `
    <label class="cf-field" [class.required]="required()">
      <span>{{ label() }}</span>
      <input
        inputmode="tel"
        [name]="name()"
        [autocomplete]="others() ? 'off' : 'tel-national'"
        [placeholder]="hint()"
        [ngModel]="typed()"
        (ngModelChange)="typed.set($event.trim())"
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
export class MobileFieldComponent {
  readonly typed = model.required<string>();
  readonly label = input('手机号');
  readonly hint = input('');
  readonly name = input('mobile');
  /** Set for another person's number, so the browser doesn't suggest the user's own number. */
  readonly others = input(false, { transform: booleanAttribute });
  readonly required = input(false, { transform: booleanAttribute });
}
