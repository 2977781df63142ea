/*
 * Looks up a notice by the number in the page's parameters and shows its title and groups of
 * paragraphs in a modal. A paragraph is drawn by its type: `pic` as a picture, `head` as a
 * heading, and the rest as plain text. For a picture, `con` goes to the picture directive and
 * `alt` describes it. The notice is determined once, while the page is created, and the back event
 * of the title bar closes the modal.
 */
import { Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { ModalRef, type PageHooks, pageParams } from '@app/navigation';
import { TitleBarComponent } from '@ui/title-bar.component';
import { PictureDirective } from '../../core/picture.directive';
import { contentDeclarePage } from '../pages';
import { picturesKnown } from '../../core/pictures-known';
import { noticeOf } from './notice-texts';

/** Shows a fixed text, such as the luggage rules, or the rules of an order. */
@Component({
  selector: 'content-declare-page',
  imports: [IonContent, PictureDirective, TitleBarComponent],
  template: `
    <ion-header [heading]="notice.title" ownBack (back)="dismiss()" />
    <ion-content>
      @for (group of notice.groups; track group) {
        <section>
          @for (paragraph of group; track paragraph) {
            @if (paragraph.type === 'pic') {
              <img [picture]="paragraph.con" [alt]="paragraph.alt" />
            } @else if (paragraph.type === 'head') {
              <h2>{{ paragraph.con }}</h2>
            } @else {
              <p>{{ paragraph.con }}</p>
            }
          }
        </section>
      }
    </ion-content>
  `,
  styles: `
    ion-content {
      --background: var(--cf-card);
      --padding-bottom: calc(var(--cf-gap-xl) + var(--cf-safe-bottom));
    }
    section {
      margin: var(--cf-gap-l) var(--cf-gap-l) 0;
    }
    h2 {
      margin-top: var(--cf-gap-l);
      font-size: var(--cf-size-text);
    }
    p {
      margin-top: var(--cf-gap-s);
      color: var(--cf-text-soft);
      line-height: 1.7;
      overflow-wrap: anywhere;
      text-align: justify;
    }
    img {
      display: block;
      width: 100%;
      margin-top: var(--cf-gap);
    }
  `,
})
export class ContentDeclarePage implements PageHooks {
  readonly pageCanEnter = picturesKnown();

  /**
   * Has to stay above `notice`, because fields are initialised from top to bottom and `notice`
   * reads these parameters.
   */
  private readonly params = pageParams(contentDeclarePage);
  private readonly modal = inject(ModalRef);

  /**
   * Rules that are null or left out are replaced, so `noticeOf` receives a string in either case.
   */
  protected readonly notice = noticeOf(this.params.num, this.params.refundChangeInfo ?? '');

  dismiss(): void {
    void this.modal.close();
  }
}
