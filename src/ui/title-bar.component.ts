import { CUSTOM_ELEMENTS_SCHEMA, Component, booleanAttribute, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';

/**
 * The title bar of a page: `<ion-header heading="审批详情" />`. It has a back button wherever there is
 * something to go back to. Buttons go in as `<ion-buttons slot="end">`; anything else inside stands
 * beside the title. A `.cf-strip` or a second `ion-toolbar` stands below it.
 */
@Component({
  selector: 'ion-header[heading]',
  imports: [IonButton, IonButtons, IonTitle, IonToolbar],
  template: `
    <ion-toolbar>
      <ion-buttons slot="start">
        @if (ownBack()) {
          <ion-button data-way-back [attr.aria-label]="backText() || '返回'" (click)="back.emit()">
            @if (backText()) {
              {{ backText() }}
            } @else {
              <i class="icon-drop-left"></i>
            }
          </ion-button>
        } @else if (!noBack()) {
          <ion-back-button text="" aria-label="返回" />
        }
      </ion-buttons>
      <ng-content select="ion-buttons" />
      <ion-title role="heading" aria-level="1"
        ><span class="text">{{ heading() }}<ng-content /></span
      ></ion-title>
    </ion-toolbar>
    <ng-content select="ion-toolbar, .cf-strip" />
  `,
  // The page's own arrow looks like the stack's.
  styles: '.icon-drop-left { color: var(--cf-text); font-size: 30px }',
  // For the back button, which the page's stack brings along.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class TitleBarComponent {
  /** Naming the kit's own element here makes sure that the browser knows it. */
  protected static readonly element = IonHeader;

  readonly heading = input.required<string | undefined>();
  /** Shows a back button always and leaves the way back to the page, as a page in a modal needs it. */
  readonly ownBack = input(false, { transform: booleanAttribute });
  /** Says what going back means, in place of the arrow: "取消". */
  readonly backText = input<string>();
  /** Leaves the back button out, where there is no way back. */
  readonly noBack = input(false, { transform: booleanAttribute });
  readonly back = output();
}
