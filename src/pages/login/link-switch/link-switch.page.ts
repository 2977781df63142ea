import { Component, inject } from '@angular/core';
import { ERR, type ERROR_CODE_C } from '@api/errors';
import { Navigation, type PageHooks, decodePart, pageParams } from '@app/navigation';
import { CommonDataService } from '@app/services/common-data.service';
import { openDeepLink } from '@app/services/deep-links';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { tabIndexPage } from '@pages/home/pages';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { linkSwitchPage } from '../pages';

/** Switches to the company that a link belongs to, then opens the page in the link. */
@Component({
  selector: 'link-switch-page',
  imports: [IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="" noBack />
    <ion-content><page-state state="loading" /></ion-content>
  `,
})
export class LinkSwitchPage extends PageBase implements PageHooks {
  private readonly params = pageParams(linkSwitchPage);
  private readonly rootStack = inject(Navigation).rootStack;
  private readonly data = inject(CommonDataService);
  private readonly msgbox = inject(MsgboxService);

  async pageWillEnter(): Promise<void> {
    const { link = '', companyId } = this.params;
    try {
      await this.changeCompany(companyId);
    } catch (error) {
      // After the login, the user returns to this page, which then starts again.
      if ((error as ERROR_CODE_C).code === ERR.NEED_LOGIN.code) return;
      console.error(error);
      this.msgbox.log('切换失败，请重试', '', 'waring');
      void this.rootStack.setRoot(tabIndexPage);
      return;
    }
    if (!(await this.rootStack.setRoot(tabIndexPage))) return console.error('跳转失败');
    // The part of the URL after "#" names the page.
    const path = decodePart(link).split('#')[1];
    if (path) this.gotoLink(path);
  }

  /** If the server refuses, the user reads why and stays in the current company. */
  async changeCompany(companyId: string): Promise<void> {
    await this.data.changeCompany(companyId);
  }

  /** Opens the page above the tabs, not inside the tab that is still opening. */
  gotoLink(path: string): void {
    void openDeepLink(path, this.rootStack);
  }
}
