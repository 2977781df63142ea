/*
 * Shows a hotel's pictures as slides on a dark page, starting at the index in the parameters.
 * Without pictures, only the header appears. Slides are tracked by position, so the same address
 * may occur twice in the list. The alternative text counts from 1, so the picture at index 0 is
 * 第1张图片.
 */
import { Component } from '@angular/core';
import { pageParams } from '@app/navigation';
import { SlidesComponent } from '@ui/slides/slides.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { hotelPicturePage } from '../pages';

@Component({
  imports: [SlidesComponent, TitleBarComponent],
  template: `
    <ion-header heading="0" />
    @if (params.pictures.length) {
      <cf-slides [index]="params.index">
        @for (picture of params.pictures; track $index) {
          <img draggable="false" [alt]="'第' + ($index + 1) + '张图片'" [src]="picture.url" />
        }
      </cf-slides>
    }
  `,
  styles: `
    :host {
      --ion-toolbar-background: var(--cf-night);
      --ion-toolbar-border-color: var(--cf-night);
      --ion-toolbar-color: #fff;
      --cf-text: #fff;
      background: var(--cf-night);
    }
    cf-slides {
      margin-block: auto;
    }
    img {
      min-width: 0;
      height: 75vh;
      object-fit: contain;
    }
  `,
})
export class HotelPicturePage {
  protected readonly params = pageParams(hotelPicturePage);
}
