import { Component, inject, input, output } from '@angular/core';
import { type Time, isBeforeToday } from '@shared/dates';
import { ModalDlgService } from '../modal-dialog/modal-dlg.service';
import { FakeInputComponent } from '../modal-list/fake-input.component';
import { type LandmarkOptions } from './map-params';

/** A form field for the landmark near which a traveller wants to stay. */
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
    /* Extends the button over the label and the arrow beside it. */
    button::after {
      position: absolute;
      inset: 0;
      content: '';
    }
  `,
})
export class SelectorMapComponent {
  readonly value = input<string>();
  /** Several fields may share this object, so each tap writes the field's own city into the object. */
  readonly options = input.required<LandmarkOptions>();
  /** The name of the destination's city. */
  readonly place = input<string>();
  readonly latitude = input<number>();
  readonly longitude = input<number>();
  readonly destination = input<{ endDate?: Time }>();
  /** Whether an existing trip is being modified. Past destinations can't be changed then. */
  readonly isModifiedTripPlan = input<boolean>();
  /** The destination's index in the trip, passed to `options.done`. */
  readonly idx = input<number>();

  /** `hotelPlace`, `abroad` and `showArrow` have no effect. Some pages set them. */
  readonly hotelPlace = input<unknown>();
  readonly abroad = input<unknown>();
  readonly showArrow = input<unknown>();
  // Nothing in the app uses this yet.
  readonly hotelName = output<string>();

  private readonly dialogs = inject(ModalDlgService);

  /**
   * Resolves with the result of `options.done`, with undefined if the user cancels, or with false if the destination
   * can't be changed.
   */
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
