/*
 * Lets the user shorten the trip being edited by removing its origin or single destinations. All
 * handlers work on the one `trip` object from the page parameters, and the getters read it again
 * on each access, so a deletion can change what may be deleted next. Removing a destination asks
 * for confirmation first, removing the origin does not.
 */
import { Component, inject } from '@angular/core';
import { ModalRef, Overlays, pageParams } from '@app/navigation';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonContent } from '@ionic/angular/ion-content';
import { confirmed } from '@ui/confirmed';
import { TitleBarComponent } from '@ui/title-bar.component';
import { editDestinationPage } from '../pages';
import { type DestinationDefine, type TripDefine, isBeforeNow } from '../trip-define';

/** The user removes places from the form's own `trip` object, so closing the page undoes nothing. */
@Component({
  imports: [IonButton, IonButtons, IonContent, TitleBarComponent],
  templateUrl: './edit-destination.page.html',
  styles: `
    .cf-row {
      padding-inline-start: var(--cf-gap-xs);
    }
    .remove {
      flex: none;
      width: var(--cf-touch);
      margin-inline-end: calc(-1 * var(--cf-gap-s));

      button {
        color: var(--cf-warn);
      }
    }
    b {
      font-size: var(--cf-size-title);
      font-weight: var(--cf-bold);
    }
  `,
})
export class EditDestinationPage {
  protected readonly trip = pageParams(editDestinationPage).trip;
  protected readonly isBeforeNow = isBeforeNow;
  protected readonly modal = inject<ModalRef<TripDefine>>(ModalRef);
  private readonly overlays = inject(Overlays);

  /**
   * Judged by the trip's begin date at its first destination. The place is undefined once the list
   * is empty.
   */
  protected get hasBegun(): boolean {
    return isBeforeNow(this.trip.beginDate, this.trip.destinationList[0]?.destinationPlace);
  }

  /** A trip with several destinations needs an origin. */
  protected get canDeleteOrigin(): boolean {
    return this.trip.destinationList.length <= 1 && !this.hasBegun;
  }

  /**
   * Clears the return place together with the origin, so that no return place is left without an
   * origin.
   */
  protected deleteOrigin(): void {
    this.trip.origin = this.trip.goBackPlace = undefined;
  }

  protected async deleteDestination(stay: DestinationDefine): Promise<void> {
    const { trip } = this;
    // Removing the last destination warns that no budget can be obtained without one. With two or
    // more, the text only says that the deletion can't be undone.
    const message =
      trip.destinationList.length === 1 ? '目的地为空无法获取预算，确认删除么？' : '删除操作无法恢复，确认删除么？';
    if (!(await confirmed(this.overlays, { title: '提示', message, yes: '确认删除' }))) return;
    // Compares by identity, so of two stays in the same city only the chosen one goes. This
    // assigns a new array, and a reference taken earlier still holds the removed stay.
    trip.destinationList = trip.destinationList.filter((each) => each !== stay);
  }
}
