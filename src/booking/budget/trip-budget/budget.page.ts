/*
 * Loads a trip's budgets when it opens and closes the modal with a boolean answer. The parameters
 * decide between two forms: with `isOver` the user chooses whether to go on, otherwise there is
 * one button to close the page. The buttons don't depend on the state of the request.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { ConfigService } from '../../core/config.service';
import { budgetPage } from '../pages';
import { BudgetOverviewComponent } from './budget-overview.component';

/**
 * If a booking costs more than its budget, the page asks whether the user wants to continue. The user can answer even
 * if the budget couldn't be loaded.
 */
@Component({
  imports: [BudgetOverviewComponent, IonContent, IonFooter, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="预算" />
    <ion-content>
      @if (budgets.value; as known) {
        <budget-overview [budgets]="known" [over]="over" />
      }
      <page-state [state]="budgets.state" [error]="budgets.error" (retry)="budgets.retry()" />
    </ion-content>
    <ion-footer class="cf-actions">
      @if (over) {
        <button type="button" class="cf-button secondary" (click)="dismiss(false)">不订此票</button>
        <button type="button" class="cf-button" (click)="dismiss(true)">继续提交</button>
      } @else {
        <button type="button" class="cf-button" (click)="dismiss(false)">我知道了</button>
      }
    </ion-footer>
  `,
})
export class BudgetPage implements OnInit {
  /**
   * Must stay above `over`, which reads it during construction. Opened without parameters, the
   * page has an empty trip id and shows the single button.
   */
  private readonly params = pageParams(budgetPage) ?? {};
  private readonly modal = inject<ModalRef<boolean>>(ModalRef);
  private readonly config = inject(ConfigService);
  /**
   * The function runs only when the record loads, so creating the field sends no request.
   */
  protected readonly budgets = new LoadedRecord(() => this.config.getBudgets(this.params.tripId || ''));

  /**
   * Set once, when the page is created. A missing or zero `personNum` becomes 1, because the
   * budget shares are multiplied by it.
   */
  protected readonly over = this.params.isOver
    ? {
        detailId: this.params.detailId || '',
        payMoney: this.params.payMoney || 0,
        personNum: this.params.personNum || 1,
      }
    : undefined;

  ngOnInit(): void {
    void this.budgets.reload();
  }

  /**
   * Only 继续提交 gives true. 不订此票 and 我知道了 both give false.
   */
  dismiss(goesOn: boolean): void {
    void this.modal.close(goesOn);
  }
}
