import { Directive, inject } from '@angular/core';
import { PageStack, Tap } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { Staff } from '@models/staff/staff';
import { MsgboxService } from '@widgets/toast/msgbox.service';

/** Base class of the forms for the email address, mobile number and password. */
@Directive()
export abstract class AccountForm extends PageBase {
  protected readonly stack = inject(PageStack);
  protected readonly msgbox = inject(MsgboxService);

  staff!: Staff;
  protected readonly saving = new Tap();

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    const staff = await Staff.getCurrent();
    if (staff) this.staff = staff;
    return !!staff;
  }
}
