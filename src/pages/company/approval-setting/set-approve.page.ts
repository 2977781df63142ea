/*
 * Shows whether trips in the member's company need approval, and changes this after a
 * confirmation. Entering the page loads the company, and the switch is derived from its `oa`
 * instead of having a state of its own. A tap picks the question and the opposite channel, then
 * hands both to `CompanyService.changeChannel`. That method reloads the same company object, so
 * the switch follows what the server has stored.
 */
import { Component, inject } from '@angular/core';
import { Tap } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonToggle } from '@ionic/angular/ion-toggle';
import { EApproveChannel } from '@models/approval/approval.enums';
import { type Company } from '@models/company/company';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { CompanyService } from '../company.service';

const switchOff = {
  title: '关闭审批功能',
  message:
    '关闭审批功能后，所有正在进行的审批将被自动驳回，需要员工重新提交。之后生成的出差申请将自动通过审批，确认关闭吗？',
};
const switchOn = {
  title: '开启审批功能',
  message: '开启审批功能后，员工每次提交出差申请将需要选择审批人进行提交。开启后也可进行第三方审批配置，确认开通吗？',
};
const explanation = [
  '1、审批功能支持使用澄帆商旅系统内置审批，同时也支持使用第三方审批（需通过第三方先完成一次企业关联，目前支持钉钉和企业微信，第三方陆续增加中）。',
  '2、切换审批功能，正在进行审批的出差申请将会自动驳回，需要员工重新提交审批。',
  '3、关闭审批功能后，正在进行中的申请将自动驳回，之后新提交的出差申请将自动通过审批。',
].join('\n');

/** Switches the approval of trips on and off for the whole company. */
@Component({
  imports: [IonButton, IonButtons, IonContent, IonToggle, TitleBarComponent],
  template: `
    <ion-header heading="审批设置">
      <ion-buttons slot="end">
        <ion-button aria-label="说明" (click)="tips()"><i class="icon-doubt"></i></ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content>
      <section class="cf-card">
        <button type="button" class="cf-row" role="switch" [attr.aria-checked]="approveChoos" (click)="check()">
          <span class="main">系统内置审批</span>
          <!-- The state changes after the confirmation, not by a tap on this toggle. -->
          <ion-toggle inert aria-hidden="true" [checked]="approveChoos" />
        </button>
      </section>
      @if (approveChoos) {
        <h2 class="cf-section">第三方审批</h2>
      }
      <section class="cf-card">
        <button type="button" class="cf-row" (click)="tips()">
          <span class="main">如何配置新的第三方审批</span>
          <i class="icon-drop-right"></i>
        </button>
      </section>
    </ion-content>
  `,
})
export class SetApprovePage extends PageBase {
  private readonly companies = inject(CompanyService);
  protected readonly changing = new Tap();
  /**
   * Undefined until `pageCanEnter` has loaded the member.
   */
  private company?: Company;

  /** Whether trips need an approval, in this app or in DingTalk. */
  get approveChoos(): boolean {
    // Each channel except `AUTO` counts as on, so a company that uses a third-party channel also
    // shows the switch as on.
    return this.company?.oa !== EApproveChannel.AUTO;
  }

  override async pageCanEnter(): Promise<boolean> {
    // The base class decides first; if it refuses, the member isn't loaded and the page isn't
    // entered.
    if (!(await super.pageCanEnter())) return false;
    this.company = (await currentMember()).company;
    return true;
  }

  check(): void {
    // Question and target channel are picked as a pair, so the text fits the change: from on,
    // `switchOff` with `AUTO`; from off, `switchOn` with `VX`.
    const [question, oa] = this.approveChoos ? [switchOff, EApproveChannel.AUTO] : [switchOn, EApproveChannel.VX];
    void this.changing.run(async () => {
      // Declining leaves the channel as it is. The `!` relies on `pageCanEnter` having set the
      // company.
      if (await confirmed(this.overlays, question)) await this.companies.changeChannel(this.company!, oa);
    });
  }

  tips(): void {
    this.overlays.alert({ title: '说明', message: explanation, buttons: ['确定'], cssClass: 'long-text' });
  }
}
