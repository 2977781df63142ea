/*
 * Shows the coins that a user has earned, with a button to close the card. It keeps no state: the
 * button only emits `closed`, and the box stays until the parent removes it, as
 * `NeedAuthComponent` does.
 */
import { Component, input, output } from '@angular/core';
import { type Reward } from '@app/services/frame-topics';

@Component({
  selector: 'reward-box',
  template: `
    <div class="card" role="dialog" aria-label="活动奖励">
      <img src="assets/images/reward.svg" alt="" />
      <p class="headline">奖励{{ reward().coins }}帆币</p>
      <p>恭喜您获得活动{{ reward().remark }}</p>
      <p class="cf-amount large">{{ reward().coins }}<small>帆币</small></p>
    </div>
    <button type="button" class="cf-icon-button" aria-label="关闭" (click)="closed.emit()">
      <i class="icon-shut"></i>
    </button>
  `,
  styleUrl: './frame-overlays.scss',
})
export class RewardBoxComponent {
  readonly reward = input.required<Reward>();
  readonly closed = output();
}
