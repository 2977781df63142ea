import { Component } from '@angular/core';
import { CallButton } from '@ui/call-button/call-button';

/** The package's floating button that calls the customer service. Any move of the finger makes a touch a drag. */
@Component({
  selector: 'app-call-custom-service',
  templateUrl: '../../../ui/call-button/call-button.html',
  styleUrl: '../../../ui/call-button/call-button.scss',
})
export class CallCustomServiceComponent extends CallButton {
  protected readonly tapLasts = 0;
}
