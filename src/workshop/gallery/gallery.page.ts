import { Component, inject } from '@angular/core';
import { PageStack } from '@app/navigation';
import { IonContent } from '@ionic/angular/ion-content';
import { TitleBarComponent } from '@ui/title-bar.component';
import { exhibits } from './exhibits';

/** All shared components and CSS classes in all their states, as a reference for developers. */
@Component({
  imports: [IonContent, TitleBarComponent],
  template: `
    <ion-header heading="控件陈列" />
    <ion-content>
      <section class="cf-card">
        @for (exhibit of exhibits; track exhibit.title) {
          <button type="button" class="cf-row" (click)="stack.push(exhibit.page, exhibit.params)">
            <span class="main">{{ exhibit.title }}</span>
            <i class="icon-drop-right"></i>
          </button>
        }
      </section>
      <section class="cf-card">
        <a class="cf-row" href="#/workshop/lines" (click)="openLines($event)">
          <span class="main">没有入口的页面<small>需要先登录</small></span>
          <i class="icon-drop-right"></i>
        </a>
      </section>
    </ion-content>
  `,
})
export class GalleryPage {
  readonly stack = inject(PageStack);
  readonly exhibits = exhibits;

  /** Opens the list of pages to which no link leads. They need the whole app, which only starts with a reload. */
  protected openLines(tap: Event): void {
    tap.preventDefault();
    history.pushState(null, '', '#/workshop/lines');
    location.reload();
  }
}
