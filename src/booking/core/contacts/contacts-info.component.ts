import { Component, type OnInit, input } from '@angular/core';
import { IdCardChange } from '@ui/pipes/names.pipes';

/** Forms store the phone number as `mobile`, orders as `phoneNumber`. */
export interface ShownContact {
  name?: string;
  mobile?: string;
  phoneNumber?: string;
}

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
  /** `ngOnInit` copies `mobile` to `phoneNumber`, so a record that is set later must have `phoneNumber`. */
  readonly contact = input.required<ShownContact>();
  // Nothing in the app uses this yet.
  /** If false, the middle of the phone number is hidden. */
  readonly showCard = input(true);

  ngOnInit(): void {
    const contact = this.contact();
    if (contact.mobile) contact.phoneNumber = contact.mobile;
  }
}
