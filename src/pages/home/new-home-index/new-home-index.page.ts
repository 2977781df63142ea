import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { API } from '@api/rpc/client';
import { type OverlayButton, type PageArgs, type PageHandle, PageStack } from '@app/navigation';
import { approveListPage, createPage, homeBookingPage, mallIndexPage, recommendInfoPage } from '@app/pages';
import { CommonDataService } from '@app/services/common-data.service';
import { PageBase } from '@app/services/page-base';
import { EAllowLogin } from '@models/company/company.enums';
import { type Company } from '@models/company/company';
import { Staff } from '@models/staff/staff';
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { asRecord } from '@shared/as-record';
import { errorText } from '@shared/error-text';
import { latest } from '@shared/latest';
import { TitleBarComponent } from '@shared/ui/title-bar.component';
import { SlidesComponent } from '@widgets/slides/slides.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';

const { FLIGHT, TRAIN, HOTEL } = EBudgetInfoType;

/** The first tab: where trips begin. It loads anew whenever it is shown, and keeps what it has where that fails. */
@Component({
  imports: [IonContent, SlidesComponent, TitleBarComponent],
  templateUrl: './new-home-index.page.html',
  styleUrl: './new-home-index.page.scss',
})
export class NewHomeIndexPage extends PageBase {
  private readonly stack = inject(PageStack);
  private readonly userData = inject(CommonDataService);
  private readonly msgbox = inject(MsgboxService);
  private readonly loadNumber = latest();

  protected readonly pages = { approveListPage, createPage, mallIndexPage, recommendInfoPage };
  protected readonly bookings = [
    { name: '飞机', icon: 'icon-plane', type: FLIGHT },
    { name: '火车', icon: 'icon-train', type: TRAIN },
    { name: '住宿', icon: 'icon-hotle', type: HOTEL },
  ];

  staff?: Staff;
  company?: Company | null;
  /** Whether the user belongs to several companies, those that forbid the login included. */
  companysLength = false;
  /** The companies that the user can act in, as buttons. */
  companies: OverlayButton[] = [];
  waitApproveNumber = 0;

  /** Without a login that can be used, the way leads to the login page. */
  override async pageCanEnter(): Promise<boolean> {
    const login = asRecord<{ is_need_change_pwd?: boolean }>(this.storage.local.getJSON('auth_data'));
    const isSignedIn = (await super.pageCanEnter()) && !login?.is_need_change_pwd;
    if (!isSignedIn) this.bus.publish('login:failed');
    return isSignedIn;
  }

  pageWillEnter(): void {
    void this.init();
  }

  /** Loads what the page shows, step by step. */
  async init(): Promise<void> {
    try {
      const staff = await Staff.getCurrent();
      this.staff = staff;
      this.company = staff?.company;
      if (await staff?.company?.getIsWechatCompany()) document.title = '澄帆商旅';
      await this.initPage();
    } catch (error) {
      console.error(error);
    }
  }

  async initPage(): Promise<void> {
    await this.getCompanies();
    void this.getWaitApproveNumber();
  }

  async getCompanies(): Promise<void> {
    const all = await API.module('company').getSelfCompanies();
    this.companysLength = all.length > 1;
    const usable = this.companysLength ? all.filter(({ allowLogin }) => allowLogin === EAllowLogin.ALLOWED) : [];
    this.companies = usable.map(({ id, name }) => ({ text: name, handler: () => void this.changeCompany(id) }));
  }

  async getWaitApproveNumber(): Promise<void> {
    const { staff } = this;
    if (!staff) return;
    try {
      await this.loadNumber(
        () => staff.getWaitApproveTripNumber(),
        (count) => (this.waitApproveNumber = count),
      );
    } catch (error) {
      console.error(error);
    }
  }

  /** Lets the user act in another company. */
  switchClick(): void {
    if (!this.companysLength) return;
    this.storage.local.remove('trip_history');
    this.overlays.actionSheet({ buttons: [...this.companies, { text: '取消', role: 'cancel' }] });
  }

  async changeCompany(id: string): Promise<void> {
    try {
      await this.userData.changeCompany(id);
    } catch (error) {
      this.msgbox.log(errorText(error), '', 'waring');
    }
    if (await this.pageCanEnter()) await this.init();
  }

  book(bookingType: EBudgetInfoType): void {
    this.goTo(homeBookingPage, { bookingType });
  }

  useCar(): void {
    this.msgbox.log('近期开放，敬请期待');
  }

  goTo<P>(page: PageHandle<P>, ...params: PageArgs<P>): void {
    void this.stack.push(page, ...params);
  }
}
