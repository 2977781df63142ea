/*
 * Shows a city picker in a modal, with the heading and the place to mark at first taken from the
 * page's parameters. The picked place closes the modal as its result, so the page holds no
 * selection of its own.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { type Place } from '@models/place/place';
import { CityPickerComponent } from '@ui/city-picker/city-picker.component';
import { selectCityPage } from '../pages';
import { PlaceSource } from './place-source';

export interface SelectCityParams {
  title: string;
  /** The place that is selected at first. */
  val?: Place | null;
}

@Component({
  imports: [CityPickerComponent],
  template: `
    <city-picker
      tabs
      [heading]="params.title"
      [source]="places"
      [current]="params.val"
      (chosen)="modal.close($event)"
    />
  `,
})
export class SelectCityPage {
  protected readonly params = pageParams(selectCityPage);
  protected readonly modal = inject<ModalRef<Place>>(ModalRef);
  protected readonly places = inject(PlaceSource);
}
