/*
 * Saves a contact for the company of the current user, who becomes its operator. It first looks
 * for the mobile number within that company only, so another company's contact with the same
 * number is no obstacle.
 */
import { Injectable, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { type ELinkmanType } from '@models/company/company.enums';
import { Linkman } from '@models/company/linkman';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';

export interface ContactForm {
  name: string;
  mobile: string;
  type?: ELinkmanType;
  companyName: string;
}

@Injectable({ providedIn: 'root' })
export class ContactsService {
  private readonly models = inject(ModelsService);

  /** Errors have a text for the user. */
  async add(form: ContactForm): Promise<void> {
    const staff = await Staff.getCurrent();
    if (!staff) throw ERR.NEED_LOGIN();
    const { companyId, id: operatorId } = staff;
    const [known] = await this.models.linkman.find({ where: { companyId, mobile: form.mobile } });
    if (known) throw new Error(`该手机号已属于联系人${known.name}`);
    // The two ids come after the spread, so they win over fields of the same name in `form`.
    await Linkman.create({ ...form, companyId, operatorId }).save();
  }
}
