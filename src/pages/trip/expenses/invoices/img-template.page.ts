import { Component, type ElementRef, type OnInit, ViewEncapsulation, inject, viewChild } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { imgTemplatePage } from '../pages';

/** One picture across the whole screen. */
@Component({
  selector: 'img-template',
  imports: [IonContent],
  template: `
    <ion-content>
      <button #preview id="previewImg" type="button" aria-label="关闭图片" (click)="dismiss()"></button>
    </ion-content>
  `,
  styles: `
    img-template {
      ion-content {
        --background: var(--cf-night);
      }
      button {
        display: block;
        width: 100%;
        min-height: 100%;
      }
      canvas {
        display: block;
        width: 100%;
      }
    }
  `,
  // Without encapsulation, the styles also apply to the canvas, which isn't in the template.
  encapsulation: ViewEncapsulation.None,
})
export class ImgTemplatePage implements OnInit {
  private readonly imgUrl = pageParams(imgTemplatePage).imgUrl;
  private readonly modal = inject(ModalRef);
  private readonly preview = viewChild.required<ElementRef<HTMLElement>>('preview');

  ngOnInit(): void {
    // If the picture can't be loaded, the page stays empty.
    this.initPage().catch(() => {});
  }

  private async initPage(): Promise<void> {
    const image = await loadImage(this.imgUrl);
    const canvas = document.createElement('canvas');
    canvas.width = image.naturalWidth;
    canvas.height = image.naturalHeight;
    canvas.getContext('2d')?.drawImage(image, 0, 0);
    this.preview().nativeElement.append(canvas);
  }

  dismiss(): void {
    void this.modal.close();
  }
}

/** Doesn't set `crossOrigin`, which would need the permission of the picture's server. */
function loadImage(address: string): Promise<HTMLImageElement> {
  return new Promise((resolve, reject) => {
    const image = new Image();
    image.addEventListener('load', () => resolve(image));
    image.addEventListener('error', reject);
    image.src = address;
  });
}
