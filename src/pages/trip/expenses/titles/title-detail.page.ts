import { Component, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type InvoiceTitle } from '@models/company/invoice-title';
import { LoadedRecord } from '@shared/loaded-record';
import { confirmed } from '@ui/confirmed';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { editTitlePage, invoiceTitlePage, titleDetailPage } from '../pages';
import { titlesChanged } from '../topics';
import { titleFields } from './title-rules';

@Component({
  selector: 'title-detail',
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="发票抬头详情">
      <ion-buttons slot="end">
        @if (invoiceTitle.value) {
          <ion-button (click)="updateInvoiceTitle()">修改</ion-button>
        }
      </ion-buttons>
    </ion-header>
    <ion-content>
      @if (invoiceTitle.value; as title) {
        <dl class="cf-card">
          @for (field of fields; track field.key) {
            @let value = title[field.key];
            <div class="cf-field" [class.required]="field.required">
              <dt class="cf-soft">{{ field.label }}</dt>
              <dd class="value" [class.cf-quiet]="!value">{{ value || (field.required ? '' : '--') }}</dd>
            </div>
          }
        </dl>
        <div class="cf-ways">
          <button type="button" class="cf-button secondary warn" (click)="deleteInvoiceTitle(title)">删除</button>
        </div>
      }
      <page-state
        [state]="invoiceTitle.state"
        [error]="invoiceTitle.error"
        emptyText="该发票抬头不存在"
        (retry)="invoiceTitle.retry()"
      />
    </ion-content>
  `,
})
export class TitleDetailPage extends PageBase {
  private readonly invoiceId = pageParams(titleDetailPage).invoiceId;
  private readonly stack = inject(PageStack);
  private readonly asking = new Tap();
  private readonly deleting = new Tap({
    overlay: '删除中',
    outcome: { at: '企业发票抬头', open: () => this.stack.popTo(invoiceTitlePage) },
  });

  protected readonly fields = titleFields;
  protected readonly invoiceTitle = new LoadedRecord(() => ModelRegistry.invoiceTitle.get(this.invoiceId));

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    await this.invoiceTitle.reload();
    return true;
  }

  updateInvoiceTitle(): void {
    void this.stack.push(editTitlePage, { invoiceId: this.invoiceId });
  }

  async deleteInvoiceTitle(title: InvoiceTitle): Promise<void> {
    await this.asking.run(async () => {
      if (!(await confirmed(this.overlays, { message: '是否要删除该发票抬头?', cssClass: 'greenFont' }))) return;
      await this.deleting.run(async () => {
        await title.destroy();
        await this.stack.popTo(1);
        this.bus.publish(titlesChanged);
      });
    });
  }
}
