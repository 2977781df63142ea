import { CUSTOM_ELEMENTS_SCHEMA, Component, computed, input, signal } from '@angular/core';
import { SlidesComponent } from '@ui/slides/slides.component';
import { PictureDirective } from '../../core/picture.directive';
import { type HotelDetail } from '../client/hotel';

/** The top of a hotel's page. */
@Component({
  selector: 'hotel-photos',
  imports: [PictureDirective, SlidesComponent],
  template: `
    @if (urls().length) {
      <cf-slides [loop]="true" [dots]="false" [(index)]="index">
        @for (url of urls(); track $index) {
          <img alt="" draggable="false" [loading]="isNear($index) ? 'eager' : 'lazy'" [src]="url" />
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
  protected readonly index = signal(0);

  /** Photos beside the visible one load before the user swipes to them. */
  protected isNear(at: number): boolean {
    const distance = Math.abs(at - this.index());
    return Math.min(distance, this.urls().length - distance) <= 1;
  }

  showFirst(): void {
    this.index.set(0);
  }
}
