import { type HostCallbacks } from '../../core/host-callbacks';
import { staffDocumentProblem } from './document-checks';
import { DocumentForm } from './document-form';

/** A document of a member of staff, whose name and mobile number are the host's to say. */
export class StaffForm extends DocumentForm {
  constructor(host: HostCallbacks, id: string) {
    super(host, { id });
  }

  problem(): string | undefined {
    return staffDocumentProblem(this.userInfo);
  }
}
