/*
 * Builds an image's `src` from its file name and the folder that `CFHttpService` stores for all
 * pictures.
 */
import { Directive, type OnInit, inject, input } from '@angular/core';
import { CFHttpService } from './http/cf-http.service';

/** Shows a file from the host app's picture folder: `<img picture="order-plane.svg" alt="" />`. */
@Directive({ selector: 'img[picture]', host: { '[attr.src]': 'address' } })
export class PictureDirective implements OnInit {
  readonly picture = input.required<string>();

  private readonly http = inject(CFHttpService);
  private hasAsked = false;

  /**
   * Null leaves out `src` while the folder is unknown, so the browser requests nothing yet.
   */
  protected get address(): string | null {
    const folder = this.http.imgSourceUrl;
    return folder || this.hasAsked ? `${folder}/${this.picture()}` : null;
  }

  ngOnInit(): void {
    if (this.http.imgSourceUrl) return;
    // Handles success and failure alike, so a failed load doesn't leave the image waiting.
    const answered = () => (this.hasAsked = true);
    this.http.getImgBaseUrl().then(answered, answered);
  }
}
