import { Directive, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { Staff } from '@models/staff/staff';
import { errorText } from '@shared/error-text';
import { MsgboxService } from '@widgets/toast/msgbox.service';

/** Base of the forms in which signed-in people change what they sign in with. */
@Directive()
export abstract class AccountForm extends PageBase {
  protected readonly stack = inject(PageStack);
  protected readonly msgbox = inject(MsgboxService);

  staff!: Staff;
  /** While the server is being asked. */
  protected isSaving = false;

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    const staff = await Staff.getCurrent();
    if (staff) this.staff = staff;
    return !!staff;
  }

  /** Sends what was filled in, one tap at a time. What the server refuses stays in the form. */
  protected async send(change: () => Promise<void>): Promise<void> {
    if (this.isSaving) return;
    this.isSaving = true;
    try {
      await change();
    } catch (error) {
      this.msgbox.log(errorText(error));
    } finally {
      this.isSaving = false;
    }
  }
}
