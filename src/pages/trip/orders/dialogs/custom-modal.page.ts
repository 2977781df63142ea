// Nothing in the app uses this yet.
import { Component, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { customModalPage } from '../pages';
import { CustomModalComponent } from './custom-modal.component';
import { TripLineModalComponent } from './trip-line-modal.component';

/** `type` decides which card the dialog shows. */
@Component({
  selector: 'page-custom-modal',
  imports: [CustomModalComponent, TripLineModalComponent],
  template: `
    <div class="cf-shade"></div>
    <div class="content">
      @if (modalData.type === 'priceDetail') {
        <custom-modal [modalData]="modalData" />
      } @else if (modalData.type === 'tripLine') {
        <trip-line-modal [modalData]="modalData" />
      }
    </div>
    <button type="button" class="cf-icon-button" aria-label="关闭" (click)="dismiss()">
      <i class="icon-shut"></i>
    </button>
  `,
  styles: `
    :host {
      align-items: center;
      justify-content: center;
    }
    .content {
      position: relative;
      overflow-y: auto;
      width: min(20rem, 100% - 2 * var(--cf-gap-xl));
      margin-top: var(--cf-gap-xl);
      border-radius: var(--cf-radius);
    }
    .cf-icon-button {
      position: relative;
      flex: none;
      margin-block: var(--cf-gap-l);
      color: var(--cf-card);
      font-size: 2.25rem;

      &:active {
        background: none;
      }
    }
  `,
})
export class CustomModalPage {
  /**
   * Read once when the dialog is created. Its `type` narrows the union in the template, so each
   * card gets the fields it expects. A `tripLine` without `tripDetail` is valid: the card then
   * renders nothing, and only the shade and the close button can be seen.
   */
  protected readonly modalData = pageParams(customModalPage);
  private readonly modal = inject(ModalRef);

  /**
   * Runs on a click on the close button. `openDialog` in `CustomModalService` waits for the
   * modal's `closed`, so its caller goes on only after the dialog has gone.
   */
  dismiss(): void {
    void this.modal.close();
  }
}
