import { CUSTOM_ELEMENTS_SCHEMA, Component, booleanAttribute, input, output } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonButtons } from '@ionic/angular/ion-buttons';
import { IonHeader } from '@ionic/angular/ion-header';
import { IonTitle } from '@ionic/angular/ion-title';
import { IonToolbar } from '@ionic/angular/ion-toolbar';

/**
 * The title bar of a page: `<ion-header heading="审批详情" />`. The back button appears if there is a page to go back to.
 * Add buttons as `<ion-buttons slot="end">`. A `.cf-strip` or a second `ion-toolbar` is placed below the title bar, and
 * all other content beside the title.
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
  // Makes the arrow of `ownBack` look like Ionic's back button.
  styles: '.icon-drop-left { color: var(--cf-text); font-size: 30px }',
  // Allows the element `ion-back-button`, which `PageStackOutlet` defines and Angular doesn't know.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
})
export class TitleBarComponent {
  /** This reference keeps the import of `IonHeader`, which defines the element `ion-header`. */
  protected static readonly element = IonHeader;

  readonly heading = input.required<string | undefined>();
  /** Always shows a back button. A tap only emits `back`, so the page must go back itself. */
  readonly ownBack = input(false, { transform: booleanAttribute });
  /** A text in place of the arrow, such as "取消". */
  readonly backText = input<string>();
  readonly noBack = input(false, { transform: booleanAttribute });
  readonly back = output();
}
