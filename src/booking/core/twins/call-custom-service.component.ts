import { Component } from '@angular/core';
import { CallButton } from '@ui/call-button/call-button';

/** If the finger moves during a tap, the button is dragged and doesn't call the customer service. */
@Component({
  selector: 'app-call-custom-service',
  templateUrl: '../../../ui/call-button/call-button.html',
  styleUrl: '../../../ui/call-button/call-button.scss',
})
export class CallCustomServiceComponent extends CallButton {
  protected readonly maxTapDuration = 0;
}
