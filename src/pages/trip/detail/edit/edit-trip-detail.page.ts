// Nothing in the app uses this yet.
import { Component, type OnInit, inject } from '@angular/core';
import { ModalRef, pageParams } from '@app/navigation';
import { CityService } from '@app/services/city.service';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { LoadedRecord } from '@shared/loaded-record';
import { PageStateComponent } from '@ui/page-state.component';
import { TitleBarComponent } from '@ui/title-bar.component';
import { editTripDetailPage } from '../pages';
import { type Segment, segmentsOf } from './segments';

/** The user removes parts from the end of a trip. The caller must delete these parts. */
@Component({
  imports: [IonButton, IonButtons, IonContent, PageStateComponent, TitleBarComponent],
  template: `
    <ion-header heading="修改行程" ownBack backText="取消" (back)="close()">
      <ion-buttons slot="end"><ion-button (click)="close(deletedId)">确定</ion-button></ion-buttons>
    </ion-header>
    <ion-content>
      <ol class="cf-card">
        @for (segment of kept; track segment.id) {
          <li class="cf-row">
            <span class="main">
              {{ segment.cities }}
              @if (segment.dates) {
                <small class="cf-number">到达日期:{{ segment.dates }}</small>
              }
            </span>
            @if (!$first) {
              <button
                type="button"
                class="cf-icon-button"
                [attr.aria-label]="'删除' + segment.cities"
                (click)="deletedId = segment.id"
              >
                <i class="icon-shut cf-quiet"></i>
              </button>
            }
          </li>
        }
      </ol>
      <page-state [state]="trifficList.state" [error]="trifficList.error" emptyText="没有可修改的行程" />
      <p class="cf-hint">
        说明:<br />1、确认删除行程后无法恢复。<br />2、删除中间段行程，该行程及后面行程都将会被删除。
      </p>
    </ion-content>
  `,
})
export class EditTripDetailPage implements OnInit {
  /**
   * The result is the id of the first part to delete, or undefined if nothing is to be deleted.
   */
  private readonly modal = inject<ModalRef<string>>(ModalRef);
  private readonly cities = inject(CityService);
  private readonly params = pageParams(editTripDetailPage);

  /**
   * The arrow function around `getCity` keeps `this` bound to the service. The segments are
   * already sorted, and `kept` relies on that order.
   */
  protected readonly trifficList = new LoadedRecord(() =>
    segmentsOf(this.params.tripPlan, this.params.details, (code) => this.cities.getCity(code)),
  );
  /** The first part to delete. All later parts are deleted too. */
  protected deletedId?: string;

  /**
   * Only hides parts and deletes nothing. With the parts a, b, c and `deletedId` b, the cut is 1
   * and only a stays visible.
   */
  protected get kept(): Segment[] {
    const all = this.trifficList.value ?? [];
    // Without a chosen part the index is -1 and the list stays whole. The first part has no delete
    // button, so a tap gives a cut of at least 1. Later taps can only hit parts that are still
    // visible, so the cut only moves towards the start.
    const cut = all.findIndex(({ id }) => id === this.deletedId);
    return cut < 0 ? all : all.slice(0, cut);
  }

  ngOnInit(): void {
    // The promise isn't awaited, since the template reads the state and the error from
    // `trifficList`.
    void this.trifficList.reload();
  }

  /**
   * The back button passes no id. Confirming without a removal passes undefined too, so both mean
   * that the trip stays as it is.
   */
  protected close(deletedId?: string): void {
    void this.modal.close(deletedId);
  }
}
