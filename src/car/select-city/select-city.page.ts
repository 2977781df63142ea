/*
 * Lets the user choose a city in a modal page. The picker reads its cities from `CarCities`, and
 * the chosen one is converted before it becomes the modal's result.
 */
import { Component, inject } from '@angular/core';
import { ModalRef } from '@app/navigation';
import { CityPickerComponent } from '@ui/city-picker/city-picker.component';
import { type CarCity } from '../core/host-config';
import { carTap } from '../core/msgbox.service';
import { CarCities } from './car-cities';

@Component({
  imports: [CityPickerComponent],
  template: '<city-picker heading="选择城市" [source]="cities" (chosen)="confirm($event)" />',
})
export class SelectCityPage {
  protected readonly cities = inject(CarCities);
  private readonly modal = inject<ModalRef<CarCity>>(ModalRef);
  private readonly choosing = carTap();

  protected confirm(city: CarCity): void {
    // If the conversion fails, `close` isn't reached, so the modal gets no result.
    void this.choosing.open(async () => this.modal.close(await this.cities.transform(city)));
  }
}
