/*
 * Loads the cost centres that belong to the id in the page's parameters and draws them as a radio
 * group. A tap on a row closes the modal with that cost centre, so there is no separate step to
 * confirm. The back button closes the modal without a result, and the page state component offers
 * a retry.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { selectCostcenterPage } from '../pages';
import { PayersService } from '../payers.service';
import { type Named } from '../trip-define';

/** The user chooses a cost centre of the trip's payer. */
@Component({
  imports: [IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="结算中心" ownBack backText="取消" (back)="modal.close()" />
    <ion-content>
      @if (costCenters.state === 'filled') {
        <section class="cf-card" role="radiogroup" aria-label="结算中心">
          @for (costCenter of costCenters.value; track costCenter) {
            @let checked = costCenter.id === params.newCostCenter?.id;
            <button
              type="button"
              class="cf-row"
              role="radio"
              [attr.aria-checked]="checked"
              (click)="modal.close({ newCostCenter: costCenter })"
            >
              <i [class]="checked ? 'icon-check-mark-block' : 'icon-radio'"></i>
              <span class="main">{{ costCenter.name }}</span>
            </button>
          }
        </section>
      }
      <page-state
        [state]="costCenters.state"
        [error]="costCenters.error"
        emptyText="没有可选的结算中心"
        (retry)="costCenters.retry()"
      />
    </ion-content>
  `,
})
export class SelectCostcenterPage implements OnInit {
  /**
   * The result uses the same key, `newCostCenter`, as the parameter whose id decides which row is
   * checked.
   */
  protected readonly modal = inject<ModalRef<{ newCostCenter: Named }>>(ModalRef);
  protected readonly params = pageParams(selectCostcenterPage);
  private readonly payers = inject(PayersService);
  protected readonly costCenters = new LoadedRecord(() => this.payers.getCostCenters(this.params.costCenterId));

  ngOnInit(): void {
    // The promise isn't awaited, because Angular doesn't wait for `ngOnInit`. The template follows
    // `costCenters.state` instead.
    void this.costCenters.reload();
  }
}
