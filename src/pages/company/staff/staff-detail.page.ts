import { Component, inject } from '@angular/core';
import { PagePlace, PageStack, Tap, pageParams } from '@app/navigation';
import { currentMember } from '@app/services/current-member';
import { PageBase } from '@app/services/page-base';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { ModelsService } from '@models/models.service';
import { type Staff } from '@models/staff/staff';
import { EStaffRoleNames } from '@models/staff/staff.enums';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { AvatarComponent } from '@widgets/avatar/avatar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { newStaffPage, staffDetailPage } from '../pages';
import { StaffAdminService, type StaffDetails } from './staff-admin.service';
import { type Offers, offersFor } from './staff-rights';

/** One staff member, with what the viewer may do about them. */
@Component({
  imports: [AvatarComponent, IonButton, IonButtons, IonContent, IonFooter, TitleBarComponent],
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
  private readonly place = inject(PagePlace);
  private readonly models = inject(ModelsService);
  private readonly staffs = inject(StaffAdminService);
  private readonly msgbox = inject(MsgboxService);
  private readonly tap = new Tap();

  protected readonly roleNames = EStaffRoleNames;
  protected details?: StaffDetails;
  protected offers?: Offers;

  protected get departmentNames(): string | undefined {
    return this.details?.departments.map(({ name }) => name).join('、');
  }

  /** Everything is fetched afresh, also on the way back from the form. */
  override async pageCanEnter(): Promise<boolean> {
    if (!(await super.pageCanEnter())) return false;
    this.models.clearCache();
    const { staff: viewer } = await currentMember();
    this.details = await this.staffs.details(this.params.staffId);
    this.offers = offersFor(viewer, this.details.staff, !!this.params.isLeaveStaff);
    return true;
  }

  editStaff(): void {
    void this.stack.push(newStaffPage, { staffId: this.params.staffId });
  }

  invitedAgain(staff: Staff): void {
    void this.tap.run(async () => {
      await this.staffs.inviteAgain(staff);
      this.msgbox.log('激活短信发送成功');
    });
  }

  deleteStaff(staff: Staff): void {
    const message = '确认删除该员工么？删除后无法恢复，添加需重新邀请，与该员工相关的数据统计信息也无法继续查看';
    void this.tap.run(async () => {
      if (!(await confirmed(this.overlays, { title: '确定删除', message }))) return;
      await staff.destroy();
      this.msgbox.log('删除成功');
      // The user may have gone back meanwhile.
      await this.stack.remove(this.place.index);
    });
  }
}
