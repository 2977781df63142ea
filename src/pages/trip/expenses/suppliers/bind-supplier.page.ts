import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ModalRef, Tap, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type StaffSupplierInfo } from '@models/staff/staff-supplier-info';
import { asRecord } from '@shared/as-record';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { bindSupplierPage } from '../pages';
import { type Binding, type SupplierLogin, SuppliersService } from './suppliers.service';

/** Takes the user's login at an outside supplier, with which the server reads the orders there. */
@Component({
  selector: 'bind-supplier',
  imports: [FormsModule, IonButton, IonButtons, IonContent, PasswordFieldComponent, TitleBarComponent],
  templateUrl: './bind-supplier.page.html',
})
export class BindSupplierPage extends PageBase {
  private readonly supplierId = pageParams(bindSupplierPage).id.id;
  private readonly modal = inject<ModalRef<'bind' | 'unbind'>>(ModalRef);
  private readonly service = inject(SuppliersService);
  private readonly msgbox = inject(MsgboxService);
  private readonly opening = new Tap();
  private readonly unbinding = new Tap({ failure: '' });

  protected readonly saving = new Tap({ failure: '' });
  protected readonly form: SupplierLogin = { userName: '', pwd: '' };
  protected binding?: Binding;

  override async pageCanEnter(): Promise<boolean> {
    return (await super.pageCanEnter()) && this.opening.run(() => this.initPage());
  }

  /** A stored password never comes back into the form. */
  private async initPage(): Promise<void> {
    this.binding = await this.service.bindingAt(this.supplierId);
    this.form.userName = asRecord<SupplierLogin>(this.binding.alreadyBind?.loginInfo)?.userName ?? '';
  }

  close(): void {
    void this.modal.close();
  }

  async save(): Promise<void> {
    await this.saving.run(async () => {
      if (await this.service.bind(this.binding!, this.form)) await this.modal.close('bind');
      else this.msgbox.log('验证失败', '', 'waring');
    });
  }

  async deleteBind(record: StaffSupplierInfo): Promise<void> {
    await this.unbinding.run(async () => {
      const message = '解除绑定后，您将无法再进行订单关联，确认解除吗？';
      if (!(await confirmed(this.overlays, { title: '提示', message, yes: '确定解除' }))) return;
      await record.destroy();
      await this.modal.close('unbind');
    });
  }
}
