/*
 * Holds the state and the save path shared by the pages that edit an invoice title. Entering
 * obtains the title through the subclass, copies its texts into `values`, and refuses to open
 * without a title. Typed text stays in `values` until saving, when it is checked as a whole,
 * written to the title and stored. Subscribers to `titlesChanged` hear of it last.
 */
import { Directive, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { type Outcome, PageStack, Tap } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type Company } from '@models/company/company';
import { type InvoiceTitle } from '@models/company/invoice-title';
import { FormChanges } from '@shared/form-changes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { titlesChanged } from '../topics';
import { type TitleField, type TitleValues, fieldProblem, titleFields, titleProblem, valuesOf } from './title-rules';

/** The imports of every page that uses `title-form.html`. */
export const titleFormImports = [FormsModule, IonButton, IonButtons, IonContent, TitleBarComponent];

/** For the pages that create and edit an invoice title. */
@Directive()
export abstract class TitleForm extends PageBase {
  protected readonly stack = inject(PageStack);
  private company?: Company;
  private invoiceTitle?: InvoiceTitle | null;

  protected readonly msgbox = inject(MsgboxService);
  protected readonly saving = new Tap();
  protected readonly fields = titleFields;
  protected values: TitleValues = {};
  private changes = new FormChanges<TitleValues>();

  protected abstract readonly heading: string;
  /**
   * After a timeout, this page tells the user whether the title was saved. Only set for a new title, which must not be
   * created twice.
   */
  protected readonly outcome?: Outcome;
  /** If this method returns no title, the page doesn't open. */
  protected abstract obtain(): Promise<InvoiceTitle | null | undefined> | InvoiceTitle;

  override async pageCanEnter(): Promise<boolean> {
    // A title that was obtained earlier is kept, so entering again doesn't replace what the user
    // has typed. After a refused entry, `obtain()` is asked again.
    return (await super.pageCanEnter()) && (!!this.invoiceTitle || this.initiate());
  }

  private async initiate(): Promise<boolean> {
    this.company = (await currentMember()).company;
    this.invoiceTitle = await this.obtain();
    if (!this.invoiceTitle) return false;
    this.values = valuesOf(this.invoiceTitle);
    // A title with `$created` set keeps the `FormChanges` that was made without starting values.
    if (!this.invoiceTitle.$created) this.changes = new FormChanges(this.values);
    return true;
  }

  protected check(field: TitleField): void {
    // Only reports the problem. The text stays as it is, and `saveInvoiceTitle` checks all fields
    // again.
    const problem = fieldProblem(field, this.values);
    if (problem) this.msgbox.log(problem);
  }

  async saveInvoiceTitle(): Promise<void> {
    const problem = titleProblem(this.values);
    if (problem) return this.msgbox.log(problem);
    await this.saving.run(
      async () => {
        // The values are assigned to the title object itself, so they remain on it even if
        // `save()` fails. The title exists here because the page can't open without one.
        await this.changes.save(this.values, (values) =>
          Object.assign(this.invoiceTitle!, values, { company: this.company }).save(),
        );
        // If saving fails, neither the navigation nor the event happens, so subscribers don't
        // reload for a change that wasn't stored.
        await this.stack.popTo(1);
        this.bus.publish(titlesChanged);
      },
      { outcome: this.outcome },
    );
  }
}
