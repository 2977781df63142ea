// Nothing in the app uses this yet.
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { TitleBarComponent } from '@ui/title-bar.component';
import { invitedStaffThreePage } from '../pages';
import { WelcomeComponent } from '../welcome.component';

/**
 * The heading depends on a comparison with the text 'true', because inCompany is a string here. In
 * a plain truth test, the text 'false' would count as true as well.
 */
@Component({
  selector: 'invited-staff-three-page',
  imports: [TitleBarComponent, WelcomeComponent],
  template: `
    <ion-header heading="加入企业" />
    <welcome-content
      [heading]="params.inCompany === 'true' ? '您已经是该企业的用户' : '恭喜你已成功加入企业'"
      [company]="params.company"
    />
  `,
})
export class InvitedStaffThreePage {
  /**
   * The template reads this without optional chaining, so the page has to be opened with
   * parameters.
   */
  protected readonly params = pageParams(invitedStaffThreePage);
}
