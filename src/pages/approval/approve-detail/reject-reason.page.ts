import { Component, inject } from '@angular/core';
import { ModalRef, Tap, pageParams } from '@app/navigation';
import { MsgboxService } from '@widgets/toast/msgbox.service';
import { rejectReasonPage } from '../pages';

export interface RejectReasonParams {
  /** The sheet stays open until the server has answered. */
  reject(reason: string, isListed: boolean): Promise<unknown>;
}

@Component({
  templateUrl: './reject-reason.page.html',
  styleUrl: './reject-reason.page.scss',
})
export class RejectReasonPage {
  private readonly modal = inject(ModalRef);
  private readonly msgbox = inject(MsgboxService);
  private readonly params: RejectReasonParams = pageParams(rejectReasonPage);

  protected readonly reasonItems = ['重新安排时间', '计划临时取消'];
  protected readonly rejecting = new Tap({ overlay: '处理中' });
  /** The index of the selected reason. */
  protected idx?: number;
  protected showInput = false;

  protected conformReason(reason: string, index: number): void {
    this.idx ??= index;
    this.reject(reason, true);
  }

  protected inputClick(): void {
    if (!this.rejecting.busy) this.showInput = true;
  }

  protected confomInput(reason: string): void {
    if (reason) this.reject(reason, false);
    else this.msgbox.log('请填写驳回原因');
  }

  protected cancleClick(): void {
    void this.modal.close();
  }

  private reject(reason: string, isListed: boolean): void {
    void this.rejecting.run(async () => {
      await this.params.reject(reason, isListed);
      await this.modal.close();
    });
  }
}
