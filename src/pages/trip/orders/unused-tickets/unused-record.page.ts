// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { PageStack, Tap, pageParams } from '@app/navigation';
import { AgentService } from '@app/packages/agent.service';
import { PageBase } from '@app/services/page-base';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { CustomModalService } from '../dialogs/custom-modal.service';
import { unusedRecordPage } from '../pages';
import { type OrderInformation } from './order-information';
import { UnusedRecordService } from './unused-record.service';

/** Shows unused tickets for the same route before the user books a flight. */
@Component({
  selector: 'page-unused-record',
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  templateUrl: './unused-record.page.html',
  styles: `
    h2.cf-head {
      justify-content: flex-start;
      font-size: var(--cf-size-text);
    }
    small > span:first-child {
      margin-inline-end: var(--cf-gap-s);
    }
    .cf-row > .cf-button {
      flex: none;
    }
  `,
})
export class UnusedRecordPage extends PageBase {
  private readonly params = pageParams(unusedRecordPage);
  private readonly service = inject(UnusedRecordService);
  private readonly agents = inject(AgentService);
  private readonly msgbox = inject(MsgboxService);
  private readonly stack = inject(PageStack);
  private readonly asking = new Tap();

  protected readonly dialogs = inject(CustomModalService);
  protected readonly record = new LoadedRecord(() => this.service.forItem(this.params));
  /** The order of the ticket that the user chose last. */
  protected information?: OrderInformation;

  pageWillEnter(): void {
    void this.record.refresh();
  }

  /** Called if the user wants a new ticket. Does nothing if a supplier can book one. Otherwise, an alert appears. */
  noUse(): void {
    const trip = this.record.value?.trip;
    if (trip) void this.asking.run(() => this.agents.hasSupplier(trip));
  }

  use(orderNo: string | undefined): void {
    if (!orderNo) return this.msgbox.log('未获取到该机票的订单号，请联系客服使用', '', 'waring');
    void this.asking.run(async () => {
      const answer = await this.service.getPlaneOrderDetail(orderNo, this.params.tripDetailId);
      if (typeof answer === 'string') {
        this.msgbox.log(answer);
        await this.stack.pop();
      } else {
        this.information = answer;
      }
    });
  }
}
