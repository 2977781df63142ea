import { Component } from '@angular/core';
import { PageStackOutlet } from '../navigation';
import { splashPage } from '../pages';
import { openFirstPage } from './open-first-page';

/** The frame for those who come to log in, register, accept an invitation or activate an account. */
@Component({
  selector: 'not-auth',
  imports: [PageStackOutlet],
  template: `<page-stack [swipeBack]="false" />`,
})
export class NotAuthComponent {
  readonly rootPage = splashPage;

  constructor() {
    void openFirstPage(this.rootPage);
  }
}
