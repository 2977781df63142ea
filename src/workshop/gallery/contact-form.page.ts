/*
 * Holds the data of a new contact in `form`, from which the getters derive its validity and the
 * label of the chosen type. `save` passes the same object to `ContactsService`, which may still
 * refuse it, for example because of a known mobile number.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays, PageStack, Tap } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ELinkmanType } from '@models/company/company.enums';
import { CheckMobile } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { type ContactForm, ContactsService } from './contacts.service';

const types = [ELinkmanType.客户, ELinkmanType.供应商, ELinkmanType.合作伙伴, ELinkmanType.其他];

/** Copy this example for a page with a form. If the server refuses the data, the form stays filled in. */
@Component({
  imports: [FormsModule, IonContent, IonFooter, TitleBarComponent],
  templateUrl: './contact-form.page.html',
})
export class ContactFormExamplePage {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly contacts = inject(ContactsService);

  protected readonly form: ContactForm = { name: '', mobile: '', companyName: '' };
  protected readonly saving = new Tap();

  /**
   * An empty number isn't wrong, only incomplete, so an untouched field doesn't count as an error.
   */
  protected get mobileIsWrong(): boolean {
    return !!this.form.mobile && !CheckMobile(this.form.mobile);
  }

  /**
   * A name of spaces alone doesn't count. The type and the company may stay empty.
   */
  protected get isComplete(): boolean {
    return !!this.form.name.trim() && CheckMobile(this.form.mobile);
  }

  protected get typeName(): string {
    return this.form.type ? ELinkmanType[this.form.type] : '';
  }

  /**
   * Each handler keeps its own `type` and stores it in the form. The cancel button has no handler,
   * so the earlier choice remains.
   */
  protected chooseType(): void {
    const buttons = types.map((type) => ({ text: ELinkmanType[type], handler: () => (this.form.type = type) }));
    this.overlays.actionSheet({ title: '关系', buttons: [...buttons, { text: '取消', role: 'cancel' }] });
  }

  protected async save(): Promise<void> {
    await this.saving.run(async () => {
      // If this rejects, the next two lines are skipped: no success message appears, and the page
      // stays open with its data.
      await this.contacts.add(this.form);
      this.msgbox.log('保存成功');
      await this.stack.pop();
    });
  }
}
