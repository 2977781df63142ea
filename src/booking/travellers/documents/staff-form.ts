import { type HostCallbacks } from '../../core/host-callbacks';
import { staffDocumentProblem } from './document-checks';
import { DocumentForm } from './document-form';

/** The host app provides the name and mobile number, so this form can't change them. */
export class StaffForm extends DocumentForm {
  constructor(host: HostCallbacks, id: string) {
    super(host, { id });
  }

  problem(): string | undefined {
    return staffDocumentProblem(this.userInfo);
  }
}
