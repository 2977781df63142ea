import { type HostCallbacks } from '../../core/host-callbacks';
import { staffDocumentProblem } from './document-checks';
import { DocumentForm, type Holder } from './document-form';

/** A document of a member of staff, whose name and mobile number are the host's to say. */
export class StaffForm extends DocumentForm {
  constructor(
    protected override readonly host: HostCallbacks,
    staffId: string,
  ) {
    super(host, staffId);
    this.userInfo.staffId = staffId;
  }

  problem(): string | undefined {
    return staffDocumentProblem(this.userInfo);
  }

  protected async holderOf(id: string): Promise<Holder | undefined> {
    const [person] = await this.host.getUserInfo([id]);
    return person && { fullName: person.name, mobile: person.mobile };
  }
}
