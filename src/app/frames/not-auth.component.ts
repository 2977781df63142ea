import { Component } from '@angular/core';
import { PageStackOutlet } from '../navigation';
import { openFirstPage } from './first-page';

/** The frame for those who come to log in, register, accept an invitation or activate an account. */
@Component({
  selector: 'not-auth',
  imports: [PageStackOutlet],
  template: `<page-stack [swipeBack]="false" />`,
})
export class NotAuthComponent {
  constructor() {
    void openFirstPage();
  }
}
