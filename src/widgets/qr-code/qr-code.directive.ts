import { DestroyRef, Directive, ElementRef, type OnChanges, type OnInit, inject, input, output } from '@angular/core';
import qrcode from 'qrcode-generator';

const size = 200;

/** After the code is drawn, changes of the link are ignored. */
@Directive({ selector: '[qrCode]' })
export class QrCodeDirective implements OnInit, OnChanges {
  readonly inviteUrl = input<string>();
  // Nothing in the app uses this yet.
  /** Emits the link when the code is drawn. */
  readonly selectedUrl = output<string>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly owner = inject(DestroyRef);
  private state: 'new' | 'waiting' | 'drawn' = 'new';

  ngOnInit(): void {
    // Wait, because the link may still change while the page opens.
    const timer = setTimeout(() => {
      this.state = 'waiting';
      this.draw();
    }, 100);
    this.owner.onDestroy(() => clearTimeout(timer));
  }

  ngOnChanges(): void {
    if (this.state === 'waiting') this.draw();
  }

  /** Without a link, waits for the next change, for example until the server has created the link. */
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
  // Three times the displayed resolution, for sharp screens and for users who save the picture.
  image.src = code.createDataURL(Math.ceil((3 * size) / (code.getModuleCount() + 8)));
  return image;
}
