import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ModalRef, Tap, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type StaffSupplierInfo } from '@models/staff/staff-supplier-info';
import { asRecord } from '@shared/as-record';
import { errorText } from '@shared/error-text';
import { LoadedRecord } from '@shared/loaded-record';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { bindSupplierPage } from '../pages';
import { type Binding, type SupplierLogin, SuppliersService } from './suppliers.service';

/** The user enters a login with which the server reads orders from an external supplier. */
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
  private readonly asking = new Tap();
  /** Stores or deletes the login. */
  private readonly binds = new Tap({ outcome: { at: '关联订单', open: () => this.modal.close() } });

  protected readonly saving = new Tap();
  protected readonly form: SupplierLogin = { userName: '', pwd: '' };
  protected readonly binding = new LoadedRecord(() => this.service.bindingAt(this.supplierId), {
    failed: (error) => this.msgbox.log(errorText(error)),
  });

  /** Fills in the stored user name, but never the password. */
  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    await this.binding.reload();
    this.form.userName = asRecord<SupplierLogin>(this.binding.value?.alreadyBind?.loginInfo)?.userName ?? '';
    return !!this.binding.value;
  }

  close(): void {
    void this.modal.close();
  }

  /** If the user goes back while the supplier checks the login, nothing is stored. */
  async save(binding: Binding): Promise<void> {
    await this.saving.run(async () => {
      if (!(await this.service.accepts(binding, this.form))) return this.msgbox.log('验证失败', '', 'waring');
      await this.binds.run(async () => {
        await this.service.bind(binding, this.form);
        await this.modal.close('bind');
      });
    });
  }

  async deleteBind(record: StaffSupplierInfo): Promise<void> {
    await this.asking.run(async () => {
      const message = '解除绑定后，您将无法再进行订单关联，确认解除吗？';
      if (!(await confirmed(this.overlays, { title: '提示', message, yes: '确定解除' }))) return;
      await this.binds.run(async () => {
        await record.destroy();
        await this.modal.close('unbind');
      });
    });
  }
}
