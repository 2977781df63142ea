import { Component, DestroyRef, inject } from '@angular/core';
import { ModelRegistry } from '@api/model';
import { PageStack } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { type InvoiceTitle } from '@models/company/invoice-title';
import { type ListPage, PagedList, pagerPages } from '@shared/paged-list';
import { ListEndComponent } from '@ui/list-end.component';
import { ListGapComponent } from '@ui/list-gap.component';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { addTitlePage, titleDetailPage } from '../pages';
import { titlesChanged } from '../topics';

/** The company's invoice titles, each with a name and a tax number. */
@Component({
  selector: 'invoice-title',
  imports: [
    IonButton,
    IonButtons,
    IonContent,
    ListEndComponent,
    ListGapComponent,
    PageStateComponent,
    TitleBarComponent,
  ],
  template: `
    <ion-header heading="企业发票抬头">
      <ion-buttons slot="end">
        <ion-button aria-label="新增发票抬头" (click)="addInvoiceTitle()"><i class="icon-add"></i></ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      @if (invoiceTitles.items.length) {
        <section class="cf-card">
          @for (title of invoiceTitles.items; track title) {
            <list-gap [list]="invoiceTitles" [before]="$index" />
            <button type="button" class="cf-row" (click)="invoiceTitleDetail(title.id)">
              <span class="main">
                {{ title.name }}
                <small class="cf-number">税号 {{ title.dutyNumber }}</small>
              </span>
              <i class="icon-drop-right"></i>
            </button>
          }
        </section>
        <list-end [list]="invoiceTitles" />
      }
      <page-state
        [state]="invoiceTitles.state"
        [error]="invoiceTitles.error"
        emptyText="还没有发票抬头哦~"
        (retry)="invoiceTitles.retry()"
      >
        <button type="button" class="cf-button" (click)="addInvoiceTitle()">新增发票抬头</button>
      </page-state>
    </ion-content>
  `,
})
export class InvoiceTitlePage extends PageBase {
  private readonly stack = inject(PageStack);
  protected readonly invoiceTitles = new PagedList(() => this.initiate());

  constructor() {
    super();
    this.bus.subscribe(titlesChanged, () => void this.invoiceTitles.refresh(), inject(DestroyRef));
  }

  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    await this.invoiceTitles.refresh();
    return true;
  }

  private async initiate(): Promise<ListPage<InvoiceTitle>> {
    const { company } = await currentMember();
    return pagerPages(ModelRegistry.invoiceTitle.find({ where: { companyId: company.id } }));
  }

  addInvoiceTitle(): void {
    void this.stack.push(addTitlePage);
  }

  invoiceTitleDetail(invoiceId: string): void {
    void this.stack.push(titleDetailPage, { invoiceId });
  }
}
