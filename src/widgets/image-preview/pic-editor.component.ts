import { type AfterViewInit, Component, type ElementRef, NgZone, inject, input, viewChild } from '@angular/core';
import { type Gesture, followGestures } from '@shared/gestures';
import { Picture, type PictureSource, canvas2Blob, loadFileImage } from './picture';

/** In degrees. A larger rotation between two touch events is a measuring error and ignored. */
const largestTurn = 80;

/** The zoom factor of a tap on 放大, or of one step of the mouse wheel. */
const zoomStep = 1.25;

/**
 * Lets the user move, zoom and rotate a picture. The result is the whole visible area, or with `canvasWidth` and
 * `canvasHeight` a frame of this size in the middle.
 */
@Component({
  selector: 'pic-editor',
  template: `
    <div #area (wheel)="onWheel($event)"><canvas #canvas></canvas></div>
    <p>
      <button type="button" class="cf-button secondary small" (click)="zoom(-1)">缩小</button>
      <button type="button" class="cf-button secondary small" (click)="zoom(1)">放大</button>
    </p>
  `,
  styles: `
    :host,
    div,
    canvas {
      display: block;
      width: 100%;
      height: 100%;
    }
    div {
      cursor: move;
    }
    p {
      position: absolute;
      bottom: calc(var(--cf-safe-bottom) + var(--cf-gap-xl));
      left: 50%;
      display: flex;
      gap: var(--cf-gap-l);
      transform: translateX(-50%);

      @media (pointer: coarse) {
        display: none;
      }
    }
  `,
  providers: [{ provide: Picture, useExisting: PicEditorComponent }],
})
export class PicEditorComponent extends Picture implements AfterViewInit {
  readonly imageSrc = input.required<PictureSource>();
  readonly canvasWidth = input<number | string>();
  readonly canvasHeight = input<number | string>();

  private readonly zone = inject(NgZone);
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');

  private image?: HTMLImageElement;
  private started = false;
  /** The values of the gesture when the picture was last moved. */
  private state = { deltaX: 0, deltaY: 0, centerX: 0, centerY: 0, scale: 1, rotation: 0 };
  /** The number of canvas pixels for one pixel of the screen. */
  private canvasScale = 1;
  /** The position, rotation and zoom of the picture on the canvas. */
  private savedMatrix = new DOMMatrix();

  ngAfterViewInit(): void {
    this.begin(this.initPage());
  }

  private async initPage(): Promise<void> {
    const image = (this.image = await loadFileImage(this.imageSrc()));
    const { clientWidth: width, clientHeight: height } = this.area().nativeElement;
    const { naturalWidth, naturalHeight } = image;
    if (!this.crop) this.canvasScale = Math.max(naturalWidth / width, naturalHeight / height);
    const canvas = this.canvas().nativeElement;
    // Rounded, because the canvas would otherwise cut off the last pixel row.
    canvas.width = Math.round(width * this.canvasScale);
    canvas.height = Math.round(height * this.canvasScale);
    this.savedMatrix = new DOMMatrix().translate(
      (canvas.width - naturalWidth) / 2,
      (canvas.height - naturalHeight) / 2,
    );
    this.repaint();
    this.zone.runOutsideAngular(() =>
      followGestures(this.area().nativeElement, {
        start: (gesture) => this.hammerStart(gesture),
        move: (gesture) => this.onHammer(gesture),
        end: () => this.hammerEnd(),
      }),
    );
  }

  /** The frame in the middle of the canvas. Undefined if the result isn't cropped. */
  private get crop(): DOMRect | undefined {
    const [width, height] = [Number(this.canvasWidth()), Number(this.canvasHeight())];
    if (!width || !height) return undefined;
    const canvas = this.canvas().nativeElement;
    return new DOMRect(Math.round((canvas.width - width) / 2), Math.round((canvas.height - height) / 2), width, height);
  }

  hammerStart({ deltaX, deltaY, center, rotation }: Gesture): void {
    const { left, top } = this.canvas().nativeElement.getBoundingClientRect();
    this.state = { deltaX, deltaY, centerX: center.x - left, centerY: center.y - top, scale: 1, rotation };
    this.started = true;
  }

  hammerEnd(): void {
    this.started = false;
  }

  onHammer({ type, deltaX, deltaY, scale, rotation }: Gesture): void {
    if (!this.started) return;
    const { state } = this;
    if (type === 'pan') {
      this.translate(deltaX - state.deltaX, deltaY - state.deltaY);
      Object.assign(state, { deltaX, deltaY });
    } else {
      const turn = rotation - state.rotation;
      if (Math.abs(turn) > largestTurn) return;
      this.rotateAndScale(state.centerX, state.centerY, turn, scale / state.scale);
      Object.assign(state, { scale, rotation });
    }
    this.repaint();
  }

  protected onWheel(event: WheelEvent): void {
    event.preventDefault();
    // One wheel step is about 100 pixels. A touchpad sends many smaller steps.
    const notches = event.deltaMode === WheelEvent.DOM_DELTA_PIXEL ? event.deltaY / 100 : Math.sign(event.deltaY);
    this.zoom(-notches);
  }

  /** Zooms around the centre, so the same part of the picture stays in the frame. */
  protected zoom(steps: number): void {
    if (!this.image) return;
    const { clientWidth, clientHeight } = this.area().nativeElement;
    this.rotateAndScale(clientWidth / 2, clientHeight / 2, 0, zoomStep ** steps);
    this.repaint();
  }

  /** `x` and `y` are pixels of the screen. */
  private translate(x: number, y: number): void {
    this.transform(new DOMMatrix().translate(x * this.canvasScale, y * this.canvasScale));
  }

  /** The point (`x`, `y`) of the screen is the centre. `turn` is in degrees. */
  private rotateAndScale(x: number, y: number, turn: number, factor: number): void {
    const [cx, cy] = [x * this.canvasScale, y * this.canvasScale];
    this.transform(new DOMMatrix().translate(cx, cy).scale(factor).rotate(turn).translate(-cx, -cy));
  }

  private transform(step: DOMMatrix): void {
    this.savedMatrix = step.multiply(this.savedMatrix);
  }

  private repaint(): void {
    const canvas = this.canvas().nativeElement;
    const context = canvas.getContext('2d')!;
    context.clearRect(0, 0, canvas.width, canvas.height);
    this.paint(context);
    const { crop } = this;
    if (!crop) return;
    context.beginPath();
    context.rect(0, 0, canvas.width, canvas.height);
    context.rect(crop.x, crop.y, crop.width, crop.height);
    context.fillStyle = 'rgba(0, 0, 0, 0.5)';
    context.fill('evenodd');
  }

  /** The point (`left`, `top`) of the canvas becomes the origin. */
  private paint(context: CanvasRenderingContext2D, left = 0, top = 0): void {
    context.save();
    context.setTransform(new DOMMatrix().translate(-left, -top).multiply(this.savedMatrix));
    context.drawImage(this.image!, 0, 0);
    context.restore();
  }

  protected export(): Promise<Blob> {
    const { crop } = this;
    if (!crop) return canvas2Blob(this.canvas().nativeElement);
    const cut = document.createElement('canvas');
    cut.width = crop.width;
    cut.height = crop.height;
    this.paint(cut.getContext('2d')!, crop.x, crop.y);
    return canvas2Blob(cut);
  }
}
