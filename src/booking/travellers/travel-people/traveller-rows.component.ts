/*
 * Lists the travellers of one kind from the shared ChosenTravellers object, and shows nothing if
 * there are none. Removing a person changes that shared object directly, while a tap on a row just
 * emits the person's id, so the parent decides how to ask for the document.
 */
import { Component, input, output } from '@angular/core';
import { ECertificateTypeText, type ITravelerTypeType } from '../../core/booking.enums';
import { type ChosenTravellers } from '../../core/chosen-travellers';
import { type BookingTraveller, type TravellerCertificate, currentDocument } from '../../core/traveller';

/** The staff or the external contacts who travel, with the documents for the booking. */
@Component({
  selector: 'traveller-rows',
  template: `
    @if (travellers.length) {
      <section class="cf-card" [attr.aria-label]="heading()">
        <h2 class="cf-head">{{ heading() }}</h2>
        @for (traveller of travellers; track documentOf(traveller).staffId) {
          @let document = documentOf(traveller);
          <div class="cf-row">
            <button
              type="button"
              class="cf-icon-button"
              [attr.aria-label]="'移除' + document.fullName"
              (click)="people().remove(traveller)"
            >
              <i class="icon-remove"></i>
            </button>
            <button type="button" class="main" (click)="documentWanted.emit(document.staffId)">
              <span>
                {{ document.fullName }} <span class="cf-soft cf-number">{{ document.mobile }}</span>
                <small class="cf-number" [class.missing]="!document.idNo">{{
                  document.idNo ? typeOf(document) + ' ' + document.idNo : '添加证件信息'
                }}</small>
              </span>
              <i class="icon-drop-right"></i>
            </button>
          </div>
        }
      </section>
    }
  `,
  styleUrl: './traveller-rows.component.scss',
})
export class TravellerRowsComponent {
  readonly heading = input.required<string>();
  readonly people = input.required<ChosenTravellers>();
  readonly kind = input.required<ITravelerTypeType>();
  /** Emits the id of the person. */
  readonly documentWanted = output<string>();

  /**
   * Filters afresh on each read, so changes inside the same people object show up the next time
   * the template is checked.
   */
  protected get travellers(): BookingTraveller[] {
    return this.people().list.filter(({ itravelerType }) => itravelerType === this.kind());
  }

  /**
   * Relies on a current document for each listed traveller. Somebody without one needs an empty
   * document: its staffId identifies the row, and its empty idNo makes the row ask for the
   * document.
   */
  protected documentOf(traveller: BookingTraveller): TravellerCertificate {
    return currentDocument(traveller)!;
  }

  /**
   * The fallback matters because the template joins the result to the number, where undefined
   * would appear as a word.
   */
  protected typeOf({ certificateType }: TravellerCertificate): string {
    return ECertificateTypeText[certificateType] ?? '';
  }
}
