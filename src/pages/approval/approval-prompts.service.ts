import { Injectable, inject } from '@angular/core';
import { type AlertOptions, Overlays } from '@app/navigation';
import { type TripPlan } from '@models/trip/trip-plan';
import { asList } from '@shared/as-record';
import { confirmed } from '@ui/confirmed';
import { MsgboxService } from '@widgets/toast/msgbox.service';

const longestReason = 20;
const refundWarning = '该行程中有已预订的行程，撤销可能产生退订费用，确定继续吗？';

type Booked = Pick<TripPlan, 'orderNoes'>;

const ordersOf = (plans: readonly Booked[]) => plans.flatMap(({ orderNoes }) => asList<string>(orderNoes));

/** Dialogs before an action, such as a withdrawal. They return undefined or false if the action must not start. */
@Injectable({ providedIn: 'root' })
export class ApprovalPrompts {
  private readonly overlays = inject(Overlays);
  private readonly msgbox = inject(MsgboxService);

  async withdrawalReason(): Promise<string | undefined> {
    const inputs = [{ name: 'reason', placeholder: '请输入撤销原因' }];
    const answer = await this.ask({ title: '填写撤销原因', inputs }, '确认');
    if (answer && !answer.reason) this.msgbox.log('请输入撤销原因');
    return answer?.reason || undefined;
  }

  /** Asks why the user cancels or modifies an approved trip. */
  async shortReason(what: '撤销原因' | '修改原因'): Promise<string | undefined> {
    const inputs = [{ name: 'reason', placeholder: `${longestReason}字以内` }];
    const answer = await this.ask({ title: `请填写${what}`, inputs }, '确定');
    if (!answer) return undefined;
    const { reason = '' } = answer;
    if (reason && reason.length <= longestReason) return reason;
    this.msgbox.log(reason ? `${what}不得超过${longestReason}个字` : `${what}不可为空`);
    return undefined;
  }

  confirmDespiteOrders(
    plans: readonly Booked[],
    message = '该行程中有已预订的行程，请及时改签/退票',
  ): Promise<boolean> | boolean {
    if (!ordersOf(plans).length) return true;
    return confirmed(this.overlays, { title: '提示', message, no: '返回', yes: '继续' });
  }

  /**
   * Warns about bookings, then asks for the reason. Meanwhile a companion may book, so `look` loads the trips again,
   * and new bookings cause a second warning.
   */
  async reasonToCallOff(look: () => Promise<readonly Booked[]>, known: readonly Booked[] = []) {
    // A copy, because the server can update `known` while the dialogs are open.
    const before = ordersOf(known);
    if (!(await this.confirmDespiteOrders(known, refundWarning))) return undefined;
    const reason = await this.shortReason('撤销原因');
    if (!reason) return undefined;
    const plans = await look();
    const isNew = ordersOf(plans).some((order) => !before.includes(order));
    return !isNew || (await this.confirmDespiteOrders(plans, refundWarning)) ? reason : undefined;
  }

  confirmRollBack(): Promise<boolean> {
    const message = '撤销修改后，审批人不再看到修改审批单；同时您的申请单恢复到之前数据，如有修改请重新操作。';
    return confirmed(this.overlays, { title: '提示', message });
  }

  async confirmPass(): Promise<boolean> {
    const buttons = [
      { text: '直接同意', role: 'pass' },
      { text: '取消', role: 'cancel' },
    ];
    return (await this.overlays.actionSheet({ buttons }).closed).role === 'pass';
  }

  async confirmNext(title: string, waiting: number): Promise<boolean> {
    const message = `还有${waiting}个行程等待您审批，是否继续审批？`;
    return !!(await this.ask({ title, message, backdropDismiss: false }, '继续审批'));
  }

  /** The user's input. Undefined unless the user confirms. */
  private async ask(options: AlertOptions, text: string): Promise<{ reason?: string } | undefined> {
    let answer: { reason?: string } | undefined;
    const handler = (values: unknown) => void (answer = values ?? {});
    await this.overlays.alert({
      ...options,
      buttons: [
        { text: '取消', role: 'cancel' },
        { text, handler },
      ],
    }).closed;
    return answer;
  }
}
