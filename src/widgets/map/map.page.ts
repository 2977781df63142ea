/*
 * Holds the state of a modal in which the user picks a place. A search text goes through
 * `placeFind`, its outcome through `searchResult`, and a picked place through `locateResult`. The
 * selection in `form` is what `confirmModal` finally hands back to the opener.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { SearchStatusComponent } from '@ui/search/search-status.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { mapPage } from '../pages';
import { BaiduMapComponent, type ChosenPlace } from './baidu-map.component';
import { type MapPlace } from './map-params';

/** The user can search for a place, tap it on the map, or drag the marker to it. */
@Component({
  selector: 'map-page',
  imports: [BaiduMapComponent, IonButton, IonButtons, IonContent, SearchStatusComponent, TitleBarComponent],
  templateUrl: './map.page.html',
  styleUrl: './map.page.scss',
})
export class MapPage {
  protected readonly modal = inject<ModalRef<MapPlace>>(ModalRef);
  protected readonly options = pageParams(mapPage).options;

  protected readonly form = { selected: { title: '' } as ChosenPlace, keyword: '' };
  protected readonly found = { items: [] as MapPlace[], running: false, failed: false };
  protected showResults = false;
  protected showBtn = false;

  placeFind(text: string): void {
    this.showBtn = false;
    // An empty text hides the results and starts no search, while any other text sets both flags
    // until `searchResult` clears `running`.
    this.showResults = this.found.running = !!text;
    this.found.failed = false;
    // Until a place is located, the selection is just the typed title, without a position.
    this.form.selected = { title: text };
    this.form.keyword = text;
  }

  searchResult(places: MapPlace[] | undefined): void {
    // `undefined` means that the search failed. An empty list is a success without results, so
    // `failed` stays false.
    Object.assign(this.found, { items: places ?? [], running: false, failed: !places });
    this.showResults = true;
  }

  locateResult(place: MapPlace): void {
    this.form.selected = place;
    this.showResults = false;
    this.showBtn = true;
  }

  confirmModal(): void {
    void this.modal.close(this.form.selected as MapPlace);
  }
}
