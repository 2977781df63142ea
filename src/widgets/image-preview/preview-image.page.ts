import { Component, inject, viewChildren } from '@angular/core';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { previewImagePage } from '../pages';
import { PicEditorComponent } from './pic-editor.component';
import { PicViewComponent } from './pic-view.component';
import { Picture, type PictureSource } from './picture';

export interface PreviewParams {
  files: PictureSource[];
  title?: string;
  /** Whether the user can move and crop the first picture. */
  editable?: boolean;
  /** The size to which the picture is cropped. */
  width?: number | string;
  height?: number | string;
}

/** The result of this modal is a promise with the files to upload. */
@Component({
  selector: 'preview-image-page',
  imports: [IonButton, IonButtons, IonContent, PicEditorComponent, PicViewComponent, TitleBarComponent],
  template: `
    <ion-header [heading]="params.title" ownBack backText="取消" (back)="cancel()">
      <ion-buttons slot="end">
        <ion-button [disabled]="!isShown" (click)="dismiss()">确定</ion-button>
      </ion-buttons>
    </ion-header>
    <ion-content [scrollY]="false">
      @if (isShown) {
        @if (params.editable) {
          <pic-editor [imageSrc]="params.files[0]" [canvasWidth]="params.width" [canvasHeight]="params.height" />
        } @else {
          @for (file of params.files; track $index) {
            <pic-view [imageSrc]="file" />
          }
        }
        @for (picture of pictures(); track picture) {
          @if (picture.failed) {
            <p class="cf-notice warn" role="alert">图片无法打开，请换一张</p>
          }
        }
      }
    </ion-content>
  `,
  styles: 'ion-content { --background: var(--cf-night) }',
})
export class PreviewImagePage implements PageHooks {
  private readonly modal = inject<ModalRef<Promise<Blob[]>>>(ModalRef);
  protected readonly params = pageParams(previewImagePage);
  protected readonly pictures = viewChildren(Picture);
  /** The pictures measure the page, so they are only rendered after the opening animation. */
  protected isShown = false;

  pageDidEnter(): void {
    this.isShown = true;
  }

  dismiss(): void {
    const blobs = Promise.all(this.pictures().map((picture) => picture.toBlob()));
    // The page that opened this modal only handles errors after the modal has closed. Without this line, the browser
    // would report an unhandled rejection before.
    blobs.catch(() => {});
    void this.modal.close(blobs);
  }

  cancel(): void {
    void this.modal.close();
  }
}
