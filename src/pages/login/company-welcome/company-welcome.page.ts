// Nothing in the app uses this yet.
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { TitleBarComponent } from '@ui/title-bar.component';
import { companyWelcomePage } from '../pages';
import { WelcomeComponent } from '../welcome.component';

/**
 * Adds only the title bar and a fixed heading. The company and the description come from the page
 * parameters and are passed on to welcome-content.
 */
@Component({
  selector: 'company-welcome-page',
  imports: [TitleBarComponent, WelcomeComponent],
  template: `
    <ion-header heading="企业注册成功" />
    <welcome-content heading="恭喜你已成功创建企业" [description]="params?.decrib" [company]="params?.company" />
  `,
})
export class CompanyWelcomePage {
  /**
   * The template reads this with optional chaining, so the page can also open without parameters.
   */
  protected readonly params = pageParams(companyWelcomePage);
}
