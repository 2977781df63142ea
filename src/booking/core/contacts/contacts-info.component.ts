import { Component, type OnInit, input } from '@angular/core';
import { IdCardChange } from '@ui/pipes/names.pipes';

/** Forms hold the number as `mobile`, orders as `phoneNumber`. */
export interface ShownContact {
  name?: string;
  mobile?: string;
  phoneNumber?: string;
}

/** The card with the contact person of a booking, for reading. */
@Component({
  selector: 'contacts-info',
  imports: [IdCardChange],
  template: `
    <section class="cf-card">
      <h2 class="cf-head">联系人信息</h2>
      <dl class="cf-facts">
        <div>
          <dt>姓名</dt>
          <dd>{{ contact().name }}</dd>
        </div>
        <div>
          <dt>手机号</dt>
          <dd class="cf-number">
            {{ showCard() ? contact().phoneNumber : (contact().phoneNumber | identify_change) }}
          </dd>
        </div>
      </dl>
    </section>
  `,
})
export class ContactsInfoComponent implements OnInit {
  /** A `mobile` counts only in the record that the widget starts with: it is copied to `phoneNumber` there. */
  readonly contact = input.required<ShownContact>();
  // Nothing in the app uses this yet.
  /** Off, it hides the middle of the number. */
  readonly showCard = input(true);

  ngOnInit(): void {
    const contact = this.contact();
    if (contact.mobile) contact.phoneNumber = contact.mobile;
  }
}
