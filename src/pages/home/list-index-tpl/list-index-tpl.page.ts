// Nothing in the app uses this yet.
import { Component, type OnInit, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { type PageHandle, PageStack } from '@app/navigation';
import { TravelStandardService } from '@app/services/travel-standard.service';
import { Staff } from '@models/staff/staff';
import { approveListPage, approvePendingPage } from '@pages/approval/pages';
import { manageIndexPage } from '@pages/company/pages';
import { tripListPage } from '@pages/trip/list/pages';
import { TitleBarComponent } from '@ui/title-bar.component';

/** A simple menu with approvals, trips and company management. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="列表页" />
    <ion-content>
      <section class="cf-card">
        <button type="button" class="cf-row" (click)="showTravelPolicy()">差旅标准</button>
        <button type="button" class="cf-row" (click)="gotoApprove()">我的申请</button>
        <button type="button" class="cf-row" (click)="gotoTripApprove()">出差请示</button>
        <button type="button" class="cf-row" (click)="gotoTrip()">我的行程</button>
        <button type="button" class="cf-row" (click)="manage()">管理企业</button>
      </section>
    </ion-content>
  `,
})
export class ListIndexTplPage implements OnInit {
  private readonly stack = inject(PageStack);
  private readonly travelStandard = inject(TravelStandardService);

  currentStaff?: Staff;

  async ngOnInit(): Promise<void> {
    try {
      this.currentStaff = await Staff.getCurrent();
    } catch (error) {
      console.error(error);
    }
  }

  /** Loads the policy at every tap, because the company may have changed it. */
  async showTravelPolicy(): Promise<void> {
    if (!this.currentStaff) return;
    try {
      this.travelStandard.show((await this.currentStaff.getTravelPolicy()) ?? null);
    } catch (error) {
      console.error(error);
    }
  }

  gotoApprove(): void {
    this.open(approvePendingPage);
  }

  gotoTripApprove(): void {
    this.open(approveListPage);
  }

  gotoTrip(): void {
    void this.stack.push(tripListPage);
  }

  manage(): void {
    this.open(manageIndexPage);
  }

  private open(page: PageHandle): void {
    void this.stack.push(page);
  }
}
