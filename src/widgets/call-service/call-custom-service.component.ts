/*
 * Reuses the shared call button and sets only its time limit for a tap.
 */
import { Component } from '@angular/core';
import { CallButton } from '@ui/call-button/call-button';

@Component({
  selector: 'app-call-custom-service',
  templateUrl: '../../ui/call-button/call-button.html',
  styleUrl: '../../ui/call-button/call-button.scss',
})
export class CallCustomServiceComponent extends CallButton {
  /**
   * In milliseconds. In the test, a moving touch of 150 calls, but one of 500 doesn't.
   */
  protected readonly maxTapDuration = 200;
}
