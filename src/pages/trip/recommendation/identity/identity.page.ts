import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Navigation, PageStack, Tap, fetchAhead, pageParams } from '@app/navigation';
import { PageBase } from '@app/services/page-base';
import { IonContent } from '@ionic/angular/ion-content';
import { Staff } from '@models/staff/staff';
import { tabIndexPage } from '@pages/home/pages';
import { errorText } from '@shared/error-text';
import { isCardID } from '@shared/id-card';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { identityPage, recommendSuccessPage } from '../pages';
import { RecommendationService } from '../recommendation.service';
import { type IdentityCard, IdentityService } from './identity.service';

const tripsTab = 1;

/** The user checks or enters an ID card number before the server books a recommended travel plan. */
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
    /* Even on the narrowest phone, all 18 characters of the number are visible. */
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
  private readonly navigation = inject(Navigation);
  private readonly msgbox = inject(MsgboxService);
  private readonly identities = inject(IdentityService);
  private readonly recommendations = inject(RecommendationService);

  /** After a timeout, an alert leads the user to the list of trips, which shows whether the order was accepted. */
  protected readonly confirming = new Tap({
    overlay: '提交中',
    outcome: { at: '行程', open: () => this.navigation.rootStack.setRoot(tabIndexPage, { tabIndex: tripsTab }) },
  });
  protected staff!: Staff;
  protected identityInfo!: IdentityCard;
  protected idNo = '';

  override async pageCanEnter(): Promise<boolean> {
    fetchAhead(recommendSuccessPage);
    return (await super.pageCanEnter()) && (!!this.staff || this.getInfos());
  }

  protected async confirm(): Promise<void> {
    const { idNo, identityInfo, staff } = this;
    const check = isCardID(idNo);
    if (!check.flag) return this.msgbox.log(check.msg);
    await this.confirming.run(async () => {
      // The server books the tickets with the stored ID card, so store the card first.
      const card = { ...identityInfo, mobile: staff.mobile, idNo };
      identityInfo.idNo = await this.identities.keep(staff.id, card, idNo !== identityInfo.idNo);
      if (identityInfo.idNo !== idNo) {
        this.idNo = identityInfo.idNo;
        this.msgbox.log('身份证号已有变更，请核对后重新提交');
        return false;
      }
      const isAdopted = await this.recommendations.confirmSolution(this.params.tripPlanId, this.params.routes);
      if (isAdopted) await this.stack.push(recommendSuccessPage);
      else this.msgbox.log('采纳失败，请重新提交');
      return isAdopted;
    });
  }

  private async getInfos(): Promise<boolean> {
    const staff = await Staff.getCurrent();
    if (!staff) return false;
    const stored = await this.identities.cardOf(staff.id).catch((error) => void this.msgbox.log(errorText(error)));
    this.staff = staff;
    // The stored card may have an old mobile number.
    this.identityInfo = { fullName: stored?.fullName ?? staff.name, mobile: staff.mobile, idNo: stored?.idNo ?? '' };
    this.idNo = this.identityInfo.idNo;
    return true;
  }
}
