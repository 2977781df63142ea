// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { CommonOperatorsService } from '@app/services/common-operators.service';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Staff } from '@models/staff/staff';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PasswordFieldComponent } from '@widgets/password-field/password-field.component';
import { CodeFieldComponent } from '@widgets/sms-code/code-field.component';
import { SmsCode } from '@widgets/sms-code/sms-code';
import { CompanyService } from '../company.service';
import { changeOwnerPage, departmentPage } from '../pages';
import { StaffAdminService } from '../staff/staff-admin.service';

/** The owner transfers the company to a colleague, and then has to log in again as an administrator. */
@Component({
  imports: [CodeFieldComponent, IonContent, IonFooter, PageStateComponent, PasswordFieldComponent, TitleBarComponent],
  template: `
    <ion-header heading="转让创建人" />
    <ion-content>
      @if (people.value; as people) {
        <section class="cf-card">
          <div class="cf-field">
            <span>新创建人</span>
            <span class="value">{{ people.heir.name }}</span>
          </div>
        </section>
        <section class="cf-card">
          <password-field label="登录密码" hint="请输入登录密码确认身份" [(typed)]="user.pwd" />
          <code-field [(typed)]="user.code" [code]="code" (send)="sendCode(people.owner)" />
        </section>
        <p class="cf-hint">验证码将发送至您的手机{{ people.owner.mobile }}，转让后您的角色将变为管理员。</p>
      }
      <page-state [state]="people.state" [error]="people.error" (retry)="people.retry()" />
    </ion-content>
    @if (people.value; as people) {
      <ion-footer class="cf-actions">
        <button type="button" class="cf-button" (click)="confirmEdit(people.heir)">确认转让</button>
      </ion-footer>
    }
  `,
})
export class ChangeOwnerPage extends PageBase {
  /**
   * The colleague who is to become the owner.
   */
  private readonly staffId = pageParams(changeOwnerPage).staffId;
  private readonly stack = inject(PageStack);
  private readonly staffs = inject(StaffAdminService);
  private readonly companies = inject(CompanyService);
  private readonly operators = inject(CommonOperatorsService);
  /**
   * Separate from `confirming`, so requesting a code and confirming the transfer are tracked
   * independently.
   */
  private readonly sending = new Tap({ keepsPageUsable: true });

  /** Busy from the tap until the user is logged out. */
  protected readonly confirming = new Tap();
  /**
   * Runs inside `confirming` and covers just the request, so its overlay is not tied to the alert
   * and the logout that follow.
   */
  private readonly transferring = new Tap({
    overlay: '提交中',
    outcome: { at: '员工管理', open: () => this.showStaff() },
  });
  protected readonly user = { pwd: '', code: '' };
  /**
   * Also holds the ticket that `confirmEdit` sends along with the typed code.
   */
  protected readonly code = new SmsCode();
  /**
   * Both people form one record: if either request fails, the whole record fails. The page
   * therefore doesn't show the new owner's name without the phone number that the code goes to.
   */
  protected readonly people = new LoadedRecord(async () => ({
    heir: await this.staffs.get(this.staffId),
    owner: (await currentMember()).staff,
  }));

  pageWillEnter(): void {
    void this.people.reload();
  }

  sendCode(owner: Staff): void {
    // The code goes to the current owner, who has to prove their identity, and not to the
    // colleague.
    void this.sending.run(() => this.code.sendTo(owner.mobile));
  }

  /** Only the server checks the password and the code. */
  confirmEdit(heir: Staff): void {
    // Collected at the moment of the tap, so later typing doesn't alter the request. The ticket
    // goes with the code because the two are checked together on the server.
    const proof = { pwd: this.user.pwd, msgCode: this.user.code, msgTicket: this.code.ticket };
    void this.confirming.run(async () => {
      // A falsy result means that the transfer didn't go through. The user then stays on the page,
      // without the alert and without being logged out.
      if (!(await this.transferring.run(() => this.companies.transferOwner(heir.id, proof)))) return;
      const message = `新的创建人为${heir.name}，您现在的角色是管理员，请重新登录系统，谢谢！`;
      const notice = { title: '转让成功', message, buttons: ['重新登录'] };
      // Waiting for `closed` keeps the logout back until the user has read the message.
      // `backdropDismiss: false` prevents a stray tap beside the alert from closing it early.
      await this.overlays.alert({ ...notice, backdropDismiss: false, outlivesLogin: true }).closed;
      // Comes last, since the message that explains the new login has to be shown first.
      await this.operators.logout();
    });
  }

  /** `pop` closes this page, not the staff list, whose tags show who the owner is now. */
  private async showStaff(): Promise<void> {
    // Must finish before `pop` starts, because `pop` relies on the stack as this call leaves it.
    await this.stack.push(departmentPage);
    await this.stack.pop();
  }
}
