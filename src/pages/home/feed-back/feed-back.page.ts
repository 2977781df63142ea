import { Component, inject, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { DatePicker, Overlays, type PageHooks, PageStack, Tap } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { Feedback } from '@models/staff/feedback';
import { Staff } from '@models/staff/staff';
import { now } from '@shared/dates';
import { AntCalendarInputComponent } from '@ui/calendar-input.component';
import { CfLoadingService } from '@ui/loading/loading-counters';
import { TitleBarComponent } from '@ui/title-bar.component';
import { FileUploadComponent, type UploadResult, previewUrl } from '@widgets/file-upload/file-upload.component';
import { MsgboxService } from '@widgets/toast/msgbox.service';

const longest = 50;
const mostPictures = 3;

@Component({
  imports: [AntCalendarInputComponent, FileUploadComponent, FormsModule, IonContent, IonFooter, TitleBarComponent],
  templateUrl: './feed-back.page.html',
  styleUrl: './feed-back.page.scss',
})
export class FeedBackPage implements PageHooks {
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);
  private readonly dates = inject(DatePicker);
  private readonly msgbox = inject(MsgboxService);
  private readonly sending = new Tap({
    overlay: inject(CfLoadingService),
    failure: '提交失败，请重试',
    warn: true,
    outcome: {
      at: '我的页面',
      open: () => this.stack.pop(),
      advice: '无需重复提交。如果问题仍然存在，再反馈一次。',
    },
  });

  /** `pictures` holds the ids of uploaded files. */
  readonly feedback = { content: '', pictures: [] as string[], occurredTime: now().toDate() };
  /** The preview URLs of the pictures. */
  readonly imgArrUrl: string[] = [];
  /** Busy from the tap until the server has answered, including the confirmation dialog. */
  protected readonly submitting = new Tap();
  private readonly uploader = viewChild.required(FileUploadComponent);
  protected readonly longest = longest;
  protected readonly uploaded = (result: UploadResult) => this.addPicture(result);
  private isLeaving = false;

  protected get isComplete(): boolean {
    const { content, pictures } = this.feedback;
    return !!content.trim() && content.length <= longest && pictures.length > 0;
  }

  pageWillEnter(): void {
    this.isLeaving = false;
  }

  pageWillLeave(): void {
    this.isLeaving = true;
  }

  /** Reminds the user to enter a text, unless they are leaving the page. */
  contentChange({ relatedTarget }: FocusEvent): void {
    const goesBack = this.isLeaving || (relatedTarget as Element | null)?.closest('ion-back-button');
    if (!this.feedback.content.trim() && !goesBack) this.msgbox.log('反馈内容不能为空');
  }

  protected get isFull(): boolean {
    return this.feedback.pictures.length >= mostPictures;
  }

  protected refuseImage(): void {
    this.msgbox.log(`最多上传${mostPictures}张照片`);
  }

  private addPicture({ ret, errMsg, fileId: [id], tempFiles }: UploadResult): void {
    if (ret) return void this.overlays.alert({ title: '错误', message: errMsg, buttons: ['确定'] });
    if (!id) return;
    // Other pictures may have been uploaded at the same time.
    if (this.isFull) return this.refuseImage();
    this.feedback.pictures.push(id);
    this.imgArrUrl.push(previewUrl(tempFiles[id]));
  }

  deletePicture(at: number): void {
    this.feedback.pictures.splice(at, 1);
    this.imgArrUrl.splice(at, 1);
  }

  async openDate(): Promise<void> {
    const { feedback } = this;
    const picked = await this.dates.pick({
      title: '发生故障时间',
      date: feedback.occurredTime,
      max: now(),
      time: true,
    });
    if (picked) feedback.occurredTime = picked;
  }

  /** If sending fails, the form stays as it is. */
  async submit(): Promise<void> {
    await this.submitting.run(async () => {
      // Wait for pictures that are still being uploaded.
      if (!(await this.uploader().allStored())) return;
      if (await this.isConfirmed()) await this.sending.run(() => this.send());
    });
  }

  private async isConfirmed(): Promise<boolean> {
    const buttons = [
      { text: '取消', role: 'cancel' },
      { text: '确认', role: 'confirmed' },
    ];
    const alert = this.overlays.alert({ title: '提交反馈', message: '确认提交这条反馈吗？', buttons });
    return (await alert.closed).role === 'confirmed';
  }

  private async send(): Promise<void> {
    const staff = await Staff.getCurrent().catch(console.error);
    await Feedback.create({ ...this.feedback, staffId: staff?.id ?? '' }).save();
    this.msgbox.log('提交成功，感谢您的意见反馈，我们将尽快核实并处理');
    void this.stack.pop();
  }
}
