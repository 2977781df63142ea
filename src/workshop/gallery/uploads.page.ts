/*
 * Tries the upload widget with several combinations of options, one card per trial. `make` gives
 * each trial a `done` callback, which passes the result to `show`. That stores the picture's
 * address, and when the image has loaded, the template calls `measure` to write its size into the
 * note.
 */
import { Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { FileUploadComponent, type UploadResult, previewUrl } from '@widgets/file-upload/file-upload.component';

interface Trial {
  /**
   * Also the tracking key of the template's loop, so it must be unique among the trials.
   */
  name: string;
  preview?: boolean;
  edit?: boolean;
  width?: number;
  height?: number;
  maxWidth?: number;
  maxHeight?: number;
  /** The address of the last uploaded picture. */
  picture?: string;
  /** The result of the last upload. */
  note?: string;
}

@Component({
  imports: [FileUploadComponent, IonContent, TitleBarComponent],
  template: `
    <ion-header heading="上传图片" />
    <ion-content>
      @for (trial of trials; track trial.name) {
        <section class="cf-card">
          <div
            file-uploader
            class="cf-row"
            url="/upload/ajax-upload-file?type=avatar"
            [title]="trial.name"
            [preview]="trial.preview"
            [edit]="trial.edit"
            [width]="trial.width"
            [height]="trial.height"
            [maxWidth]="trial.maxWidth"
            [maxHeight]="trial.maxHeight"
            [done]="trial.done"
          >
            <i class="icon-camera"></i>
            <span class="main">
              {{ trial.name }}<small>{{ trial.note || '点击选择图片' }}</small>
            </span>
          </div>
          @if (trial.picture) {
            <img #image [src]="trial.picture" [alt]="trial.name" (load)="measure(trial, image)" />
          }
        </section>
      }
    </ion-content>
  `,
  styles: `
    img {
      display: block;
      max-width: 100%;
      max-height: 240px;
      margin: var(--cf-gap) auto;
    }
  `,
})
export class UploadsPage {
  protected readonly trials = this.make([
    { name: '裁剪头像', edit: true, width: 160, height: 160 },
    { name: '摆正票据', edit: true },
    { name: '缩小票据', maxWidth: 1024, maxHeight: 2014 },
    { name: '预览原图' },
    { name: '直接上传', preview: false, maxWidth: 1024, maxHeight: 1024 },
  ]);

  private make(trials: Trial[]) {
    // `Object.assign` changes and returns the same object that the callback holds, so what `show`
    // writes to it appears in the template. A copy here would break that link.
    return trials.map((trial) => Object.assign(trial, { done: (result: UploadResult) => this.show(trial, result) }));
  }

  /**
   * A truthy `ret` means failure: its message becomes the note and an earlier picture stays.
   * Otherwise the first file id is the key into `tempFiles`.
   */
  private show(trial: Trial, { ret, errMsg, fileId: [id], tempFiles }: UploadResult): void {
    // After a success the empty note brings back the template's prompt until the image has loaded.
    trial.note = ret ? errMsg : '';
    if (ret) return;
    trial.picture = previewUrl(tempFiles[id]);
  }

  /**
   * The natural size is that of the uploaded picture's pixels, not the size to which the styles
   * limit it, so the effect of `width` or `maxWidth` can be read here.
   */
  protected measure(trial: Trial, { naturalWidth, naturalHeight }: HTMLImageElement): void {
    trial.note = `已上传 ${naturalWidth} × ${naturalHeight}`;
  }
}
