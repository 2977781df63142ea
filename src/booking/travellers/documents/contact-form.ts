import { pick } from '@shared/pick';
import { EContactRefusal } from '../../core/booking.enums';
import { type HostCallbacks } from '../../core/host-callbacks';
import { type TravellerCertificate } from '../../core/traveller';
import { contactDocumentProblem } from './document-checks';
import { DocumentForm, type Holder } from './document-form';

const refusals: Partial<Record<number | '', string>> = {
  [EContactRefusal.MOBILE_OF_CONTACT]: '手机号不能重复，请修改手机号',
  [EContactRefusal.MOBILE_OF_STAFF]: '外部联系人手机号已被目标公司的员工使用',
};

/** A document of an external contact. Saving it also makes a new contact, or changes name and mobile number of one. */
export class ContactForm extends DocumentForm {
  private readonly companyId: string;
  /** As they stood in the stored document that is shown: only what the user changes reaches the contact. */
  private localUserInfo?: Holder;

  constructor(
    protected override readonly host: HostCallbacks,
    { id, companyId = '' }: { id?: string; companyId?: string },
  ) {
    super(host, id);
    this.userInfo.staffId = id ?? '';
    this.companyId = companyId;
  }

  problem(): string | undefined {
    return contactDocumentProblem(this.userInfo);
  }

  protected async holderOf(id: string): Promise<Holder> {
    const { name, mobile } = await this.host.getExternalStaffId(id);
    return { fullName: name, mobile };
  }

  protected override edit(stored: TravellerCertificate): void {
    super.edit(stored);
    this.localUserInfo = stored;
  }

  protected override async update(document: TravellerCertificate): Promise<void> {
    const { fullName: name, mobile } = document;
    if (name !== this.localUserInfo?.fullName || mobile !== this.localUserInfo.mobile) {
      const { code, data } = await this.host.externalStaff(this.holderId!, { name, mobile });
      if (code === -1) throw new Error(String(data));
      this.localUserInfo = pick(document, 'fullName', 'mobile');
    }
    await super.update(document);
  }

  /** The record keeps the id of a contact that was made, so that a second try makes no second one. */
  protected override async create(document: TravellerCertificate): Promise<void> {
    if (document.staffId) Object.assign(document, await this.holderOf(document.staffId));
    else document.staffId = await this.createContact(document);
    await super.create(document);
  }

  private async createContact(document: TravellerCertificate): Promise<string> {
    const { code, msg, data } = await this.host.createExternalStaff(this.companyId, document);
    if (refusals[code] || code === EContactRefusal.OTHER || !data) throw new Error(refusals[code] ?? msg);
    return data.id;
  }
}
