import { DestroyRef, Directive, ElementRef, type OnChanges, type OnInit, inject, input, output } from '@angular/core';
import qrcode from 'qrcode-generator';

const size = 200;

/** Draws the QR code of a link into its element, once. */
@Directive({ selector: '[qrCode]' })
export class QrCodeDirective implements OnInit, OnChanges {
  readonly inviteUrl = input<string>();
  // Nothing in the app uses this yet.
  /** Tells the link that was drawn. */
  readonly selectedUrl = output<string>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly owner = inject(DestroyRef);
  private state: 'new' | 'waiting' | 'drawn' = 'new';

  ngOnInit(): void {
    // A link that is made up while the page opens may still change.
    const timer = setTimeout(() => {
      this.state = 'waiting';
      this.draw();
    }, 100);
    this.owner.onDestroy(() => clearTimeout(timer));
  }

  ngOnChanges(): void {
    if (this.state === 'waiting') this.draw();
  }

  /** Waits on when there is no link yet, as when the server still has to make it. */
  private draw(): void {
    const url = this.inviteUrl();
    if (!url) return;
    this.state = 'drawn';
    this.host.append(picture(url));
    this.selectedUrl.emit(url);
  }
}

function picture(text: string): HTMLImageElement {
  qrcode.stringToBytes = (data) => [...new TextEncoder().encode(data)];
  const code = qrcode(0, 'M');
  code.addData(text);
  code.make();
  const image = new Image(size, size);
  image.alt = '二维码';
  // Three times as fine as it is shown, for sharp screens and for those who save it.
  image.src = code.createDataURL(Math.ceil((3 * size) / (code.getModuleCount() + 8)));
  return image;
}
