import { CUSTOM_ELEMENTS_SCHEMA, Component, computed, input, viewChild } from '@angular/core';
import { SlidesComponent } from '@ui/slides/slides.component';
import { PictureDirective } from '../../core/picture.directive';
import { type HotelDetail } from '../client/hotel';

/** The top of a hotel's page. */
@Component({
  selector: 'hotel-photos',
  imports: [PictureDirective, SlidesComponent],
  template: `
    @if (urls().length) {
      <cf-slides [loop]="true" [dots]="false">
        @for (url of urls(); track $index) {
          <img alt="" draggable="false" [src]="url" />
        }
      </cf-slides>
    } @else if (hotel()) {
      <img picture="hotel_img_bg.svg" alt="" />
    }
    <ion-back-button text="" aria-label="返回" />
    @if (hotel(); as shown) {
      <div class="caption">
        <h1>{{ shown.hotelName }}</h1>
        <small class="cf-number">{{ shown.images?.length ?? 0 }}张</small>
      </div>
    }
  `,
  styleUrl: './hotel-photos.component.scss',
  // Needed for `ion-back-button`, which the page stack registers.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class HotelPhotosComponent {
  readonly hotel = input<HotelDetail>();

  protected readonly urls = computed(() => this.hotel()?.images?.flatMap(({ url }) => url || []) ?? []);
  private readonly slides = viewChild(SlidesComponent);

  showFirst(): void {
    this.slides()?.index.set(0);
  }
}
