import { Component, inject } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { selectCostcenterPage } from '../pages';
import { PayersService } from '../payers.service';
import { type Named } from '../trip-define';

/** The cost centres that the chosen payer's trips can be charged to. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="结算中心" ownBack backText="取消" (back)="modal.close()" />
    <ion-content>
      <section class="cf-card" role="radiogroup" aria-label="结算中心">
        @for (costCenter of costCenterList; track costCenter) {
          <button
            type="button"
            class="cf-row"
            role="radio"
            [attr.aria-checked]="costCenter.checked"
            (click)="modal.close({ newCostCenter: costCenter })"
          >
            <i class="icon-check-mark-block" [style.visibility]="costCenter.checked ? null : 'hidden'"></i>
            <span class="main">{{ costCenter.name }}</span>
          </button>
        }
      </section>
    </ion-content>
  `,
})
export class SelectCostcenterPage implements PageHooks {
  protected readonly modal = inject<ModalRef<{ newCostCenter: Named }>>(ModalRef);
  protected costCenterList: (Named & { checked: boolean })[] = [];
  private readonly params = pageParams(selectCostcenterPage);
  private readonly payers = inject(PayersService);

  async pageCanEnter(): Promise<boolean> {
    const { costCenterId, newCostCenter } = this.params;
    const found = await this.payers.getCostCenters(costCenterId);
    this.costCenterList = found.map((each) => ({ ...each, checked: each.id === newCostCenter?.id }));
    return true;
  }
}
