/*
 * Redeems one voucher. Before the page opens, it loads the staff record and the voucher's item,
 * which decide what is sent and whether a remark is required. A successful request closes the page
 * and opens the success page over the list of vouchers. If the server refuses, the page looks up
 * the voucher's status, because a repeated request can be refused although the first one worked.
 */
import { Component, inject } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Overlays, type PageHooks, PagePlace, Tap, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { type Staff } from '@models/staff/staff';
import { isUnanswered, reasonOr } from '@shared/error-text';
import { recordOf } from '@shared/package-client';
import { CfIconComponent } from '@ui/icon/cf-icon.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { currentStaff } from '../current-staff';
import { GoodsDescriptionComponent } from '../goods/goods-description.component';
import { type Goods, refusal, usageLines } from '../mall';
import { ECardStatus, NO_REMARK } from '../mall.enums';
import { MallService } from '../mall.service';
import { useDetailPage, useExplainPage, useSuccessPage } from '../pages';

/** The user redeems a voucher. */
@Component({
  selector: 'use-detail',
  imports: [
    CfIconComponent,
    FormsModule,
    GoodsDescriptionComponent,
    IonButton,
    IonButtons,
    IonContent,
    IonFooter,
    TitleBarComponent,
  ],
  templateUrl: './use-detail.page.html',
  styleUrl: '../banner.scss',
})
export class UseDetailPage implements PageHooks {
  private readonly params = pageParams(useDetailPage);
  private readonly place = inject(PagePlace);
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);
  private readonly mall = inject(MallService);

  /**
   * `open` goes back one page, to the list of vouchers that `at` names.
   */
  protected readonly using = new Tap({
    failure: reasonOr('提交失败，请重新操作'),
    outcome: { at: '我的卡包', open: () => this.place.stack.pop() },
  });
  private staff!: Staff;
  protected goods!: Goods;
  protected detail: string[] = [];
  protected remark = '';

  async pageCanEnter(): Promise<boolean> {
    // `goods` is assigned last, so it marks a complete load. If an earlier step throws, the next
    // attempt starts over.
    if (this.goods) return true;
    this.staff = await currentStaff();
    const goods = await this.mall.GetGoodsDetail(this.params.useGoodsId);
    // Throws for a reply that isn't an item, before `goods` is set. A detail of "a*b" gives the
    // two lines "a" and "b".
    this.detail = usageLines(goods);
    this.goods = goods;
    return true;
  }

  protected get takesRemark(): boolean {
    // `rkType` may be a number or a string, and both 2 and "2" mean that no remark is needed. A
    // missing value becomes NaN, which differs from 2, so a remark is required.
    return Number(this.goods.rkType) !== NO_REMARK;
  }

  async useCard(): Promise<void> {
    // Copied before the request, so the success page shows the remark that was sent even if the
    // field changes meanwhile.
    const { staff, remark } = this;
    // Spaces alone count as no remark, but a valid one is sent as typed, without trimming.
    if (this.takesRemark && !remark.trim()) return this.msgbox.log('请输入有效内容');
    await this.using.run(async () => {
      try {
        // The server gets one string in the order name, mobile, remark. Without a remark it ends
        // in a comma.
        const people = [staff.name, staff.mobile, remark].join(',');
        const reply = recordOf(await this.mall.useCard(this.params.orderId, people));
        // Thrown inside the `try` so that a refusal also reaches the status check below.
        if (reply.message !== 'success') throw refusal(reply);
      } catch (error) {
        // A request that got no answer is passed on at once, without a status check. Any other
        // error counts only if the voucher isn't in use yet.
        if (isUnanswered(error) || !(await this.isInUse())) throw error;
        // An earlier request was accepted, but its answer was lost.
        this.msgbox.log('该卡已提交使用');
        await this.place.stack.pop();
        return;
      }
      // The page has to be gone before the modal opens, so that closing the modal reveals the list
      // of vouchers.
      await this.place.stack.pop();
      this.overlays.modal(useSuccessPage, { cardName: this.goods.name, remark });
    });
  }

  private async isInUse(): Promise<boolean> {
    // A request covers one status, so there can be two. `USED` is included because the server may
    // already have completed the voucher. The search stops at the first hit.
    for (const status of [ECardStatus.IN_USE, ECardStatus.USED]) {
      const cards = (await this.mall.GetCardCoupons(this.staff.id, status))?.resultData;
      if (cards?.some(({ id }) => id === this.params.orderId)) return true;
    }
    return false;
  }

  useExplain(): void {
    void this.place.stack.push(useExplainPage);
  }
}
