import { Component, booleanAttribute, input, output } from '@angular/core';
import { IonBackButton, IonButton, IonButtons, IonHeader, IonTitle, IonToolbar } from '@ionic/angular';

/**
 * The title bar of a page: `<ion-header heading="审批详情" />`. It has a back button wherever there is
 * something to go back to. Buttons go in as `<ion-buttons slot="end">`; anything else inside stands
 * beside the title.
 */
@Component({
  selector: 'ion-header[heading]',
  imports: [IonBackButton, IonButton, IonButtons, IonTitle, IonToolbar],
  template: `
    <ion-toolbar>
      <ion-buttons slot="start">
        @if (ownBack()) {
          <ion-button aria-label="返回" (click)="back.emit()"><i class="icon-drop-left"></i></ion-button>
        } @else {
          <ion-back-button text="" aria-label="返回" />
        }
      </ion-buttons>
      <ng-content select="ion-buttons" />
      <ion-title role="heading" aria-level="1">{{ heading() }}<ng-content /></ion-title>
    </ion-toolbar>
    <ng-content select="ion-toolbar" />
  `,
})
export class TitleBarComponent {
  /** Naming the kit's own element here makes sure that the browser knows it. */
  protected static readonly element = IonHeader;

  readonly heading = input.required<string | undefined>();
  /** Shows a back button always and leaves the way back to the page, as a page in a modal needs it. */
  readonly ownBack = input(false, { transform: booleanAttribute });
  readonly back = output();
}
