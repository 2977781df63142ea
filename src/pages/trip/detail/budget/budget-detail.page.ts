/*
 * Loads the budgets of a trip plan or an approval request and sends the user's rating of the one
 * at `currentIndex`. Both ratings, satisfied and unsatisfied, go through `budgetFeedback`, which
 * announces a success on the event bus and then removes the page from the stack. The note on
 * included fees combines the loaded data with the segments reported to `getDetailSegment`.
 */
import { Component, type OnInit, inject } from '@angular/core';
import { PagePlace, PageStack, Tap, pageParams } from '@app/navigation';
import { submitSuccess } from '@app/services/frame-topics';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type BudgetSegment, satisfactionType } from '@models/trip/budget-analysis.enums';
import { EventBus } from '@shared/event-bus';
import { LoadedRecord } from '@shared/loaded-record';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { PageDialogDirective } from '@ui/page-dialog.directive';
import { PageStateComponent } from '@ui/page-state.component';
import { AmountPipe } from '@ui/pipes/numbers.pipes';
import { TitleBarComponent } from '@ui/title-bar.component';
import { SlidesComponent } from '@ui/slides/slides.component';
import { budgetDetailPage } from '../pages';
import { BudgetItemComponent } from './budget-item.component';
import { BudgetService } from './budget.service';
import { wayOf } from './ranking-tags';

/** Explains the budget of each journey and hotel stay. The user can rate each budget. */
@Component({
  selector: 'app-budget-detail',
  imports: [
    AmountPipe,
    BudgetItemComponent,
    CfIconComponent,
    IonContent,
    IonFooter,
    PageDialogDirective,
    PageStateComponent,
    SlidesComponent,
    TitleBarComponent,
  ],
  templateUrl: './budget-detail.page.html',
  styleUrl: './budget-detail.page.scss',
})
export class BudgetDetailPage implements OnInit {
  private readonly stack = inject(PageStack);
  private readonly place = inject(PagePlace);
  private readonly bus = inject(EventBus);
  private readonly budgets = inject(BudgetService);
  private readonly params = pageParams(budgetDetailPage);
  /**
   * `getDetailSegment` can turn this on, and nothing turns it off again.
   */
  private hasFuelFee = false;

  protected readonly trip = new LoadedRecord(
    async () => {
      // The plan takes precedence if both ids are given. With neither, nothing is requested and
      // the value is undefined.
      const { tripPlanId, approveId } = this.params;
      if (tripPlanId) return this.budgets.ofPlan(tripPlanId);
      return approveId ? this.budgets.ofRequest(approveId) : undefined;
    },
    { isEmpty: ({ budgets }) => !budgets.length },
  );
  protected readonly sending = new Tap();
  protected readonly reasons = [
    { text: '高于企业标准', icon: 'arrow-up' },
    { text: '低于企业标准', icon: 'arrow-down' },
  ];
  /**
   * The position in `trip.value.budgets` of the budget that a rating applies to.
   */
  protected currentIndex = 0;
  protected showReason = false;
  protected selectReason = '';

  /**
   * With a subsidy and a flight, the note reads （包含补助费和机建燃油费）. With only one of them it has no 和,
   * and with neither it is empty.
   */
  protected get note(): string {
    const fees = [this.trip.value?.hasSubsidy && '补助费', this.hasFuelFee && '机建燃油费'].filter(Boolean);
    return fees.length ? `（包含${fees.join('和')}）` : '';
  }

  ngOnInit(): void {
    void this.trip.reload();
  }

  protected getDetailSegment(segment: BudgetSegment): void {
    // One flight is enough: a train segment reported later must not remove the fuel fee from the
    // note.
    this.hasFuelFee ||= wayOf(segment) === 'plane';
  }

  protected select(reason: string): void {
    // Must be set before the call, because `budgetFeedback` reads the reason from this field.
    this.selectReason = reason;
    this.budgetFeedback(satisfactionType.unsatisfied);
  }

  protected statisfied(): void {
    this.budgetFeedback(satisfactionType.satisfied);
  }

  private budgetFeedback(satisfaction: number): void {
    // Picked before the request starts, so a later change of `currentIndex` doesn't affect which
    // budget is rated. Nothing is sent while no budget is loaded or if the index is outside the
    // list.
    const shown = this.trip.value?.budgets[this.currentIndex];
    if (!shown) return;
    void this.sending.run(async () => {
      // A falsy answer counts as a failure. The error skips the steps below, so the page stays
      // open and no success is published.
      if (!(await this.budgets.feedback(shown, satisfaction, this.selectReason))) throw new Error('服务器内部错误');
      this.showReason = false;
      this.bus.publish(submitSuccess);
      // Removes this page by its own index in the stack, not simply whichever page is on top.
      await this.stack.remove(this.place.index);
    });
  }
}
