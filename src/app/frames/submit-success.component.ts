/*
 * Thanks the user for feedback, until `NeedAuthComponent` removes the card after a second.
 */
import { Component } from '@angular/core';

@Component({
  selector: 'app-submit-success',
  template: `
    <div class="card" role="status">
      <img src="assets/images/smile.svg" alt="" />
      <p>{{ text }}</p>
    </div>
  `,
  styleUrl: './frame-overlays.scss',
})
export class SubmitSuccessComponent {
  /**
   * No-break spaces between the characters widen the text without allowing a line break there.
   */
  protected readonly text = [...'感谢您的评价！'].join('\u00a0');
}
