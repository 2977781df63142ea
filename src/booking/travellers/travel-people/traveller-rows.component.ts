import { Component, input, output } from '@angular/core';
import { ECertificateTypeText } from '../../core/booking.enums';
import { type BookingTraveller, currentDocument } from '../../core/traveller';
import { type TravellerGroup } from './traveller-group';

/** The card of those who travel, each with the document that the booking will use. Without anybody there is none. */
@Component({
  selector: 'traveller-rows',
  template: `
    @if (group().rows.length) {
      <section class="cf-card" [attr.aria-label]="heading()">
        <h2 class="cf-head">{{ heading() }}</h2>
        @for (row of group().rows; track row.person.id) {
          @let document = documentOf(row.traveller);
          <div class="cf-row">
            <button
              type="button"
              class="cf-icon-button"
              [attr.aria-label]="'移除' + row.person.name"
              (click)="group().remove($index)"
            >
              <i class="icon-remove"></i>
            </button>
            <button type="button" class="main" (click)="documentWanted.emit(row.person.id)">
              <span>
                {{ row.person.name }} <span class="cf-soft cf-number">{{ row.person.mobile }}</span>
                <small class="cf-number" [class.missing]="!document">{{ document ?? '添加证件信息' }}</small>
              </span>
              <i class="icon-drop-right cf-quiet"></i>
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
  readonly group = input.required<TravellerGroup>();
  /** With the id of the person. */
  readonly documentWanted = output<string>();

  protected documentOf(traveller: BookingTraveller): string | undefined {
    const document = currentDocument(traveller);
    return document && `${ECertificateTypeText[traveller.lastCheckType]}\u00a0${document.idNo}`;
  }
}
