import { Component, inject, input, output } from '@angular/core';
import { type Time, isBeforeToday } from '@shared/dates';
import { ModalDlgService } from '../modal-dialog/modal-dlg.service';
import { FakeInputComponent } from '../modal-list/fake-input.component';
import { type LandmarkOptions } from './map-params';

/** Shows the landmark that a traveller stays near, and lets the user pick another one on the map. */
@Component({
  selector: 'selector-map',
  imports: [FakeInputComponent],
  template: `
    <button type="button" (click)="showSelectorDlg()">
      {{ value() }}<fake-input [value]="value()" placeholder="请选择地标..." />
    </button>
  `,
  styles: `
    button {
      width: 100%;
      min-height: var(--cf-touch);
      text-align: inherit;
    }
    /* The words and the arrow beside it open the map too. */
    button::after {
      position: absolute;
      inset: 0;
      content: '';
    }
  `,
})
export class SelectorMapComponent {
  readonly value = input<string>();
  /** The fields of several destinations may share them: each tap writes its own city into them. */
  readonly options = input.required<LandmarkOptions>();
  /** The name of the destination's city. */
  readonly place = input<string>();
  readonly latitude = input<number>();
  readonly longitude = input<number>();
  readonly destination = input<{ endDate?: Time }>();
  /** Whether the trip exists already, so that destinations of the past stay as they were. */
  readonly isModifiedTripPlan = input<boolean>();
  /** The destination's place in the trip, handed back with the landmark. */
  readonly idx = input<number>();

  /** Callers give `hotelPlace`, `abroad` and `showArrow`; nothing here depends on them. */
  readonly hotelPlace = input<unknown>();
  readonly abroad = input<unknown>();
  readonly showArrow = input<unknown>();
  // Nothing in the app uses this yet.
  readonly hotelName = output<string>();

  private readonly dialogs = inject(ModalDlgService);

  /** Resolves with what the page makes of the landmark, with false when the destination has passed. */
  async showSelectorDlg(): Promise<unknown> {
    if (this.isModifiedTripPlan() && isBeforeToday(this.destination()?.endDate)) return false;
    const options = this.options();
    const [latitude, longitude] = [this.latitude(), this.longitude()];
    if (latitude != null && longitude != null) Object.assign(options, { latitude, longitude, title: '选择地标' });
    options.city = this.place();
    const landmark = await this.dialogs.selectMapPoint(options, this.place());
    if (!landmark?.title || typeof options.done !== 'function') return undefined;
    return options.done(landmark, this.idx());
  }
}
