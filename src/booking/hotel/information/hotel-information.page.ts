/*
 * Holds the state of the page about one hotel: its tabs, its pictures, the visible slide and the
 * hotel's point on the map. The hotel comes from the page parameters, and nothing is requested
 * here. The slide index starts at the caller's value and then follows `changeSlide`. The
 * introduction and the pictures open as modals over this page.
 */
import { Component, inject } from '@angular/core';
import { Overlays, PageStack, pageParams } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { TitleBarComponent } from '@ui/title-bar.component';
import { type MapPoint } from '../map/map-points';
import { MapComponent } from '../map/map.component';
import { hotelInformationPage, hotelIntroducePage, hotelPicturePage } from '../pages';

/** The booking service has no texts about hotels yet, so the page shows placeholders. */
@Component({
  selector: 'hotel-information',
  imports: [IonContent, IonFooter, MapComponent, TitleBarComponent],
  templateUrl: './hotel-information.page.html',
  styleUrl: './hotel-information.page.scss',
})
export class HotelInformationPage {
  private readonly params = pageParams(hotelInformationPage);
  private readonly stack = inject(PageStack);
  private readonly overlays = inject(Overlays);

  protected readonly placeholder = '123';
  protected readonly tabs = ['简介与服务', '图片', '交通'];
  protected readonly facilities = ['服务设施', '娱乐设施', '餐饮设施', '会议设施'];
  /**
   * A hotel without images gets an empty list, because `HotelPicturePage` reads the length of the
   * list it receives.
   */
  protected readonly pictures = this.params.hotelDetail.images ?? [];
  /**
   * The hotel itself is the landmark, so the map needs no other search result to show it.
   */
  protected readonly landmark: MapPoint = {
    latitude: this.params.hotelDetail.latitude,
    longitude: this.params.hotelDetail.longitude,
    name: this.params.hotelDetail.hotelName,
    isLandmark: true,
    status: false,
  };
  protected slideIndex = this.params.index;

  changeSlide(index: number): void {
    this.slideIndex = index;
  }

  goBack(): void {
    void this.stack.pop();
  }

  toHotelIntroduce(): void {
    this.overlays.modal(hotelIntroducePage, undefined, { cover: 'clear', label: '酒店介绍' });
  }

  toLookPicture(index: number): void {
    this.overlays.modal(hotelPicturePage, { pictures: this.pictures, index }, { label: '酒店图片' });
  }
}
