import { Component, DestroyRef, inject } from '@angular/core';
import { networkOnline } from '@app/services/network.service';
import { IonContent } from '@ionic/angular/ion-content';
import { type PageArgs, type PageHandle, PageStack, fetchAhead } from '@app/navigation';
import { type Company } from '@models/company/company';
import { Staff } from '@models/staff/staff';
import { EBudgetInfoType } from '@models/trip/trip.enums';
import { approveListPage } from '@pages/approval/pages';
import { mallIndexPage } from '@pages/coins/pages';
import { createPage } from '@pages/trip/application/pages';
import { recommendInfoPage } from '@pages/trip/recommendation/pages';
import { latest } from '@shared/latest';
import { identityChanged } from '@shared/login-topics';
import { withTimeout } from '@shared/timeouts';
import { reloadOnReturn } from '@ui/polling';
import { TitleBarComponent } from '@ui/title-bar.component';
import { SlidesComponent } from '@ui/slides/slides.component';
import { CompanyPage } from '../company-page';
import { homeBookingPage } from '../pages';

const { FLIGHT, TRAIN, HOTEL } = EBudgetInfoType;

/** The tab 首页. Reloads whenever it appears. If that fails, the old data stays. */
@Component({
  imports: [IonContent, SlidesComponent, TitleBarComponent],
  templateUrl: './new-home-index.page.html',
  styleUrl: './new-home-index.page.scss',
})
export class NewHomeIndexPage extends CompanyPage {
  private readonly stack = inject(PageStack);
  private readonly loadNumber = latest();

  protected readonly pages = { approveListPage, createPage, mallIndexPage, recommendInfoPage };
  protected readonly bookings = [
    { name: '飞机', icon: 'icon-plane', type: FLIGHT },
    { name: '火车', icon: 'icon-train', type: TRAIN },
    { name: '住宿', icon: 'icon-hotle', type: HOTEL },
  ];

  staff?: Staff;
  company?: Company | null;
  waitApproveNumber = 0;
  private isLoaded = false;

  constructor() {
    super();
    fetchAhead(homeBookingPage, ...Object.values(this.pages));
    this.bus.subscribe(identityChanged, () => (this.waitApproveNumber = 0), inject(DestroyRef));
    // Loads the page if the app was started offline.
    this.bus.subscribe(networkOnline, () => this.staff || this.init(), inject(DestroyRef));
    reloadOnReturn(() => this.init());
  }

  /**
   * Empty until the page is loaded. Also empty if the user belongs to several companies, because a button then shows
   * the company's name.
   */
  protected get title(): string | undefined {
    if (!this.company) return this.isLoaded ? '首页' : '';
    return this.companysLength ? '' : this.company.name;
  }

  pageWillEnter(): void {
    void this.init();
  }

  async init(): Promise<void> {
    const steps = [() => this.getCompany(), () => this.getCompanies(), () => this.getWaitApproveNumber()];
    await Promise.all(steps.map((step) => withTimeout(step()).catch((error) => console.error(error))));
    this.isLoaded = true;
  }

  private async getCompany(): Promise<void> {
    const staff = await Staff.getCurrent();
    this.staff = staff;
    this.company = staff?.company;
    if (await staff?.company?.getIsWechatCompany()) document.title = '澄帆商旅';
  }

  private async getWaitApproveNumber(): Promise<void> {
    await this.loadNumber(
      () => this.account.getWaitApproveNumber(),
      (count) => (this.waitApproveNumber = count),
    );
  }

  switchClick(): void {
    this.chooseCompany(undefined, { text: '取消', role: 'cancel' });
  }

  protected async reload(): Promise<void> {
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
