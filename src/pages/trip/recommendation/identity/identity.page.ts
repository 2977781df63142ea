import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { PageStack, Tap, fetchAhead, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { Staff } from '@models/staff/staff';
import { errorText } from '@shared/error-text';
import { isCardID } from '@shared/id-card';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { identityPage, recommendSuccessPage } from '../pages';
import { RecommendationService } from '../recommendation.service';
import { type IdentityCard, IdentityService } from './identity.service';

/** The last step of adopting a solution: the number of the identity card that its tickets are booked with. */
@Component({
  imports: [FormsModule, IonContent, TitleBarComponent],
  templateUrl: './identity.page.html',
  styles: `
    .cf-field > span:first-child {
      width: 6em;
    }
    input:read-only {
      color: var(--cf-text-soft);
    }
    /* All eighteen characters are in sight on the narrowest phone too. */
    @media (width < 360px) {
      .cf-field {
        font-size: var(--cf-size-small);
      }
    }
  `,
})
export class IdentityPage extends PageBase {
  private readonly params = pageParams(identityPage);
  private readonly stack = inject(PageStack);
  private readonly msgbox = inject(MsgboxService);
  private readonly identities = inject(IdentityService);
  private readonly recommendations = inject(RecommendationService);

  protected readonly confirming = new Tap();
  protected staff!: Staff;
  protected identityInfo!: IdentityCard;
  protected idNo = '';

  override async pageCanEnter(): Promise<boolean> {
    fetchAhead(recommendSuccessPage);
    return (await super.pageCanEnter()) && this.getInfos();
  }

  protected confirm(): Promise<boolean> {
    const { idNo } = this;
    return this.confirming.run(async () => {
      const check = isCardID(idNo);
      if (!check.flag) return this.msgbox.log(check.msg);
      const isAdopted = await this.recommendations.confirmSolution(this.params.tripPlanId, this.params.routes);
      if (!isAdopted) return this.msgbox.log('采纳失败，请重新提交');
      await this.identities.keep(this.staff.id, this.identityInfo, idNo);
      await this.stack.push(recommendSuccessPage);
    });
  }

  private async getInfos(): Promise<boolean> {
    const staff = await Staff.getCurrent().catch(() => undefined);
    if (!staff) return false;
    const stored = await this.identities.cardOf(staff.id).catch((error) => void this.msgbox.log(errorText(error)));
    this.staff = staff;
    this.identityInfo = stored ?? { fullName: staff.name, mobile: staff.mobile, idNo: '' };
    this.idNo = this.identityInfo.idNo;
    return true;
  }
}
