/*
 * Holds the fields of a sample trip form and simulates saving: `save` sends nothing and only sets
 * `saving` for 1.5 seconds.
 */
import { Component } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { IonFooter } from '@ionic/angular/ion-footer';
import { CheckMobile } from '@shared/checks';
import { TitleBarComponent } from '@ui/title-bar.component';

/** How a form page is made: copy this one. */
@Component({
  imports: [FormsModule, IonContent, IonFooter, TitleBarComponent],
  templateUrl: './trip-form.page.html',
})
export class TripFormExamplePage {
  name = '';
  mobile = '138 0000';
  city = '';
  approver = '欧阳文静（华东区域销售与市场中心）';
  reason = '';
  saving = false;

  /**
   * Computed on each read, so it follows the typing. The initial '138 0000' is an incomplete
   * number.
   */
  get mobileIsWrong(): boolean {
    return !CheckMobile(this.mobile);
  }

  save(): void {
    this.saving = true;
    setTimeout(() => (this.saving = false), 1500);
  }
}
