/*
 * Adapts the document form to external contacts, whose own record has to be saved along with the
 * document. `saveHolder` creates the contact or changes it if needed, and turns a refusal by the
 * host into an error that stops the save.
 */
import { EContactRefusal, ITravelerTypeType } from '../../core/booking.enums';
import { type HostCallbacks } from '../../core/host-callbacks';
import { type TravellerCertificate } from '../../core/traveller';
import { contactDocumentProblem } from './document-checks';
import { DocumentForm } from './document-form';

const refusals: Partial<Record<number | '', string>> = {
  [EContactRefusal.MOBILE_OF_CONTACT]: '手机号不能重复，请修改手机号',
  [EContactRefusal.MOBILE_OF_STAFF]: '外部联系人手机号已被目标公司的员工使用',
};

/** Saving a document also creates or changes the external contact. */
export class ContactForm extends DocumentForm {
  private readonly companyId: string;

  constructor(host: HostCallbacks, { id, companyId = '' }: { id?: string; companyId?: string }) {
    // Without an id the form starts with no person, for a new contact.
    super(host, id ? { id, itravelerType: ITravelerTypeType.EXTERNAL_TRAVELER } : undefined);
    this.companyId = companyId;
  }

  problem(): string | undefined {
    return contactDocumentProblem(this.userInfo);
  }

  /**
   * The document keeps a new contact's id. So if the document is refused, the next attempt doesn't create the contact
   * again.
   */
  protected override async saveHolder(document: TravellerCertificate): Promise<void> {
    const { fullName, mobile, staffId } = document;
    if (!staffId) document.staffId = await this.createContact(document);
    else if (fullName !== this.person.fullName || mobile !== this.person.mobile) {
      const { code, data } = await this.host.externalStaff(staffId, { name: fullName, mobile });
      // Here the host puts the reason in `data`, while `createContact` reads it from `msg`.
      if (code === -1) throw new Error(String(data));
    }
    // Reached only if nothing was refused, so a refused change still differs from `person` and is
    // sent again next time.
    this.person = { fullName, mobile };
  }

  private async createContact(document: TravellerCertificate): Promise<string> {
    const { code, msg, data } = await this.host.createExternalStaff(this.companyId, document);
    // A reply without data also counts as a refusal, because the new id comes from it.
    if (refusals[code] || code === EContactRefusal.OTHER || !data) throw new Error(refusals[code] ?? msg);
    return data.id;
  }
}
