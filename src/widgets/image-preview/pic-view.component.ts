/*
 * Draws one picture onto a canvas that CSS fits to the available width, and exports it as a JPEG.
 * `ngAfterViewInit` hands the drawing to `begin`, so `toBlob()` of the base class waits for it
 * before calling `export()`.
 */
import { type AfterViewInit, Component, type ElementRef, input, viewChild } from '@angular/core';
import { Picture, type PictureSource, canvas2Blob, loadFileImage } from './picture';

@Component({
  selector: 'pic-view',
  template: '<canvas #canvas width="0" height="0"></canvas>',
  styles: `
    canvas {
      display: block;
      width: 100%;
    }
  `,
  providers: [{ provide: Picture, useExisting: PicViewComponent }],
})
export class PicViewComponent extends Picture implements AfterViewInit {
  readonly imageSrc = input.required<PictureSource>();

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  ngAfterViewInit(): void {
    this.begin(this.initComponent());
  }

  private async initComponent(): Promise<void> {
    const image = await loadFileImage(this.imageSrc());
    const canvas = this.canvas().nativeElement;
    // The canvas gets the picture's own size in pixels, so a picture 4000 pixels wide is exported
    // 4000 wide, however narrow the screen.
    canvas.width = image.naturalWidth;
    canvas.height = image.naturalHeight;
    const context = canvas.getContext('2d')!;
    // A JPEG has no transparency, so transparent parts would turn black without this background.
    context.fillStyle = '#fff';
    context.fillRect(0, 0, canvas.width, canvas.height);
    context.drawImage(image, 0, 0);
  }

  protected export(): Promise<Blob> {
    return canvas2Blob(this.canvas().nativeElement, 'image/jpeg');
  }
}
