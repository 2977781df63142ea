import { Component, type OnInit, inject } from '@angular/core';
import { ERR } from '@api/errors';
import { ModalRef, PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { ModelsService } from '@models/models.service';
import { Staff } from '@models/staff/staff';
import { mallIndexPage } from '@pages/coins/pages';
import { LoadedRecord } from '@shared/loaded-record';
import { TitleBarComponent } from '@ui/title-bar.component';
import { saveRewardPage } from '../pages';
import { rewardText } from './saving';

/**
 * Shows how much a finished trip has saved, and the reward in coins. The mall, where users spend coins, opens inside
 * this modal.
 */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="节省奖励" ownBack backText="关闭" (back)="dismiss()" />
    <ion-content>
      <div class="cf-state">
        <img src="assets/images/reward.svg" alt="" />
        <h2>行程已完成</h2>
        @if (message.error) {
          <button type="button" class="cf-button quiet" (click)="message.retry()">节省奖励加载失败，点击重试</button>
        } @else {
          <p role="status">{{ message.value }}</p>
        }
      </div>
      <div class="cf-ways"><button type="button" class="cf-button" (click)="goToMall()">去商城逛逛</button></div>
    </ion-content>
  `,
  styles: 'p { min-height: 1.5em }',
})
export class SaveRewardPage implements OnInit {
  private readonly modal = inject(ModalRef);
  private readonly stack = inject(PageStack);
  private readonly models = inject(ModelsService);
  private readonly params = pageParams(saveRewardPage);

  protected readonly message = new LoadedRecord(async () => {
    this.models.forgetTrip(this.params.tripPlanId);
    const [plan, staff] = await Promise.all([this.models.tripPlan.get(this.params.tripPlanId), Staff.getCurrent()]);
    if (!plan || !staff?.company) throw ERR.DATA_NOT_EXIST();
    return rewardText(plan, Number(staff.company.scoreRatio ?? 0));
  });

  ngOnInit(): void {
    void this.message.reload();
  }

  protected goToMall(): void {
    void this.stack.push(mallIndexPage);
  }

  protected dismiss(): void {
    void this.modal.close();
  }
}
