import { Component, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { PageStack } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type InvoiceTitle } from '@models/company/invoice-title';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { addTitlePage, titleDetailPage } from '../pages';

/** The names under which the company takes invoices. */
@Component({
  selector: 'invoice-title',
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="企业发票抬头">
      <ion-buttons slot="end">
        <ion-button aria-label="新增发票抬头" (click)="addInvoiceTitle()"><i class="icon-add"></i></ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      @for (title of invoiceTitles; track title) {
        <div class="cf-card">
          <button type="button" class="cf-row" (click)="invoiceTitleDetail(title.id)">
            <span class="main">
              {{ title.name }}
              <small class="cf-number">税号 {{ title.dutyNumber }}</small>
            </span>
            <i class="icon-drop-right"></i>
          </button>
        </div>
      } @empty {
        <page-state state="empty" emptyText="还没有发票抬头哦~" />
      }
    </ion-content>
  `,
})
export class InvoiceTitlePage extends PageBase {
  private readonly stack = inject(PageStack);
  /** The first page only. */
  protected invoiceTitles: InvoiceTitle[] = [];

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    await this.initiate();
    return true;
  }

  private async initiate(): Promise<void> {
    const { company } = await currentMember();
    const found = await ModelRegistry.invoiceTitle.find({ where: { companyId: company.id } });
    this.invoiceTitles = found.filter((title) => !!title);
  }

  addInvoiceTitle(): void {
    void this.stack.push(addTitlePage);
  }

  invoiceTitleDetail(invoiceId: string): void {
    void this.stack.push(titleDetailPage, { invoiceId });
  }
}
