/*
 * Edits a contact's name and mobile number in place, on each input event and without an output.
 * The name is kept as typed, while the number loses surrounding spaces.
 */
import { Component, input } from '@angular/core';
import { type BookingContact } from '../booking-search';

/** The fields write directly into the page's record, and the page validates this record. */
@Component({
  selector: 'contact-info-edit',
  template: `
    @let contact = contactInfo();
    <section class="cf-card">
      <h2 class="cf-head">联系人信息</h2>
      <label class="cf-field">
        <span>姓名</span>
        <input #name placeholder="请输入姓名" [value]="contact.name ?? ''" (input)="contact.name = name.value" />
      </label>
      <label class="cf-field">
        <span>手机号</span>
        <input
          #mobile
          inputmode="tel"
          placeholder="请输入手机号"
          [value]="contact.mobile ?? ''"
          (input)="contact.mobile = mobile.value.trim()"
        />
      </label>
    </section>
  `,
})
export class ContactInfoEditComponent {
  /**
   * Pass the object that will be validated, not a copy, or the edits won't reach it.
   */
  readonly contactInfo = input.required<Partial<BookingContact>>();
}
