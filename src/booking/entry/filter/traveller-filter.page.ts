/*
 * Shows the filter groups for one kind of journey as checkboxes. Taps change the group objects in
 * `FilterGroups` directly, and confirming returns the values of all groups, including those for
 * the other kind of journey. Cancelling returns nothing.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { AboutDirective } from '@ui/about.directive';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type TrafficFilterPolicy } from '../../core/results/filter-policy';
import { travellerFilterPage } from '../pages';
import { FilterGroups } from './filter-groups';

/** The filters for a list of flights or trains. */
@Component({
  imports: [AboutDirective, IonButton, IonButtons, IonContent, TitleBarComponent],
  template: `
    <ion-header heading="筛选" ownBack backText="取消" (back)="dismiss()">
      <ion-buttons slot="end"><ion-button (click)="confirm()">确定</ion-button></ion-buttons>
    </ion-header>
    <ion-content>
      <p class="cf-notice">
        <i class="icon-prompt"></i>
        <span>已根据行程和企业规定设定筛选条件</span>
        <button type="button" (click)="reset()">重置</button>
      </p>
      @for (group of groups; track group) {
        <section [attr.aria-label]="group.title">
          <header class="cf-head">
            <h2 #what><i [class]="group.icon"></i>{{ group.title }}</h2>
            <button
              type="button"
              role="checkbox"
              [about]="[what]"
              [attr.aria-checked]="group.noLimit"
              (click)="group.choseLimit()"
            >
              <i [class]="group.noLimit ? 'icon-check-mark-block' : 'icon-radio'"></i>不限
            </button>
          </header>
          <div class="cf-chips">
            @for (option of group.options; track $index) {
              <button
                type="button"
                role="checkbox"
                [class.on]="option.flag"
                [attr.aria-checked]="option.flag"
                (click)="group.choseOption(option)"
              >
                {{ option.name }}
              </button>
            }
          </div>
        </section>
      }
    </ion-content>
  `,
  styleUrl: './traveller-filter.page.scss',
})
export class TravellerFilterPage {
  private readonly vm = pageParams(travellerFilterPage).vm;
  private readonly modal = inject<ModalRef<TrafficFilterPolicy>>(ModalRef);
  /**
   * This service outlives the modal, so the groups still hold cancelled taps when the modal opens
   * again. The call of `init` below overwrites them with the policy of the request.
   */
  private readonly filter = inject(FilterGroups);

  /**
   * Field initializers run in order, so `vm` and `filter` must be declared above this line.
   */
  protected readonly groups = this.filter.init(this.vm);

  /** The list doesn't change until the user taps 确定. */
  reset(): void {
    // Puts the travel policy in the place of the user's filter. `init` changes the same group
    // objects that `groups` already holds, so the result isn't needed here. It applies the policy
    // to the groups that aren't shown as well. Without a travel policy, no group has a limit.
    this.filter.init({ ...this.vm, filterPolicy: this.vm.travelPolicy });
  }

  confirm(): void {
    void this.modal.close(this.filter.returnFilterData());
  }

  dismiss(): void {
    // The missing data tells the bar that opened the modal to emit nothing.
    void this.modal.close();
  }
}
