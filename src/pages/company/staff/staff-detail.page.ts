/*
 * Shows one staff member and lets the viewer edit, invite again or delete them. Each time the page
 * is entered, the record is loaded afresh, and the viewer's rights are worked out together with
 * it, so that buttons and data match. The actions run through taps, and deletion has a second one
 * of its own for the time after the confirmation.
 */
import { Component, inject } from '@angular/core';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Staff } from '@models/staff/staff';
import { EStaffRoleNames } from '@models/staff/staff.enums';
import { LoadedRecord } from '@shared/loaded-record';
import { confirmed } from '@ui/confirmed';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { newStaffPage, staffDetailPage } from '../pages';
import { StaffAdminService } from './staff-admin.service';
import { offersFor } from './staff-rights';

@Component({
  imports: [AvatarComponent, IonButton, IonButtons, IonContent, IonFooter, PageStateComponent, TitleBarComponent],
  templateUrl: './staff-detail.page.html',
  styles: `
    avatar {
      vertical-align: middle;
    }
  `,
})
export class StaffDetailPage extends PageBase {
  private readonly params = pageParams(staffDetailPage);
  private readonly stack = inject(PageStack);
  private readonly staffs = inject(StaffAdminService);
  private readonly msgbox = inject(MsgboxService);
  private readonly tap = new Tap();
  /**
   * Kept apart from the other tap so that the overlay text appears only once the user has
   * confirmed, not while the dialog is open.
   */
  private readonly deleting = new Tap({
    overlay: '删除中',
    outcome: { at: '员工管理', open: () => this.stack.pop() },
  });

  protected readonly roleNames = EStaffRoleNames;
  /**
   * The rights depend on the loaded member as well as on the viewer, so they can only be computed
   * after both have arrived. If either load fails, no partial result is returned.
   */
  protected readonly member = new LoadedRecord(async () => {
    const details = await this.staffs.freshDetails(this.params.staffId);
    const { staff: viewer } = await currentMember();
    const departmentNames = details.departments.map(({ name }) => name).join('、');
    return { ...details, departmentNames, offers: offersFor(viewer, details.staff, !!this.params.isLeaveStaff) };
  });

  /**
   * Reloads on every entry, so changes saved on the edit page show up when the user comes back.
   */
  pageWillEnter(): void {
    void this.member.reload();
  }

  editStaff(): void {
    void this.stack.push(newStaffPage, { staffId: this.params.staffId });
  }

  invitedAgain(staff: Staff): void {
    void this.tap.run(async () => {
      // The success message must wait for this call; if it fails, the message is skipped.
      await this.staffs.inviteAgain(staff);
      this.msgbox.log('激活短信发送成功');
    });
  }

  deleteStaff(staff: Staff): void {
    const message = '确认删除该员工么？删除后无法恢复，添加需重新邀请，与该员工相关的数据统计信息也无法继续查看';
    void this.tap.run(async () => {
      if (!(await confirmed(this.overlays, { title: '确定删除', message }))) return;
      await this.deleting.run(async () => {
        // The order matters: if the deletion fails, neither the message nor the step back happens,
        // and the user stays on this page.
        await staff.destroy();
        this.msgbox.log('删除成功');
        await this.stack.pop();
      });
    });
  }
}
