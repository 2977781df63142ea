/*
 * Offers three ways to add staff as a list of buttons. Each entry carries its own text, icon and
 * action, so the template only calls the action of the tapped entry. Two of them open another
 * page.
 */
import { Component, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { newStaffPage, staffInvitedPage } from '../pages';

@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="添加员工" />
    <ion-content>
      <section class="cf-card">
        @for (way of ways; track way) {
          <button type="button" class="cf-row" (click)="way.take()">
            <i [class]="way.icon"></i>
            <span class="main">{{ way.text }}</span>
            <i class="icon-drop-right"></i>
          </button>
        }
      </section>
    </ion-content>
  `,
})
export class AddStaffPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly msgbox = inject(MsgboxService);

  /**
   * Built once per page, so tracking the entries by identity in the template is stable. The arrow
   * functions keep the page as their context when the template calls them.
   */
  protected readonly ways = [
    { text: '分享员工链接', icon: 'icon-send', take: () => this.stack.push(staffInvitedPage) },
    { text: '批量添加员工', icon: 'icon-customer-management', take: () => this.massImport() },
    { text: '手动添加', icon: 'icon-hand', take: () => this.stack.push(newStaffPage) },
  ];

  /**
   * Imports nothing here: it tells the user where to do it and goes back a page.
   */
  private massImport(): Promise<boolean> {
    this.msgbox.log('请在中台员工管理批量导入');
    return this.stack.pop();
  }
}
