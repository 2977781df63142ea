import { Component, DestroyRef, afterNextRender, inject } from '@angular/core';
import { getSession, isLoginAccepted } from '@api/rpc/client';
import { getAuthData } from '@api/signature';
import { type AnyPageHandle, PageStack } from '@app/navigation';
import { tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';

/** Milliseconds to wait for the server to check the stored login. */
const answerTimeout = 7000;

/** Shown at the start until the server has checked the stored login. */
@Component({
  template: `
    <div class="logo">
      @if (url) {
        <img [src]="url" alt="澄帆商旅" />
      }
    </div>
    <p role="img" [attr.aria-label]="slogan">
      @for (character of txt; track $index) {
        <span aria-hidden="true" [class.shown]="arrnum.includes($index)">{{ character }}</span>
      }
    </p>
  `,
  styleUrl: './splash.page.scss',
})
export class SplashPage {
  readonly slogan = '更智慧的一站式差旅管理平台';
  readonly txt = [...this.slogan];
  /** The index of the slogan's next character. `arrnum` holds the indexes of the visible characters. */
  num = 0;
  readonly arrnum: number[] = [];
  url = '';

  private readonly stack = inject(PageStack);
  private isGone = false;
  private readonly fallback = setTimeout(() => this.giveUpWaiting(), answerTimeout);

  constructor() {
    const login = getAuthData()?.tokenId;
    // Ignore the event after a login on the login page, which opens the tabs itself. No company is selected yet, so the
    // tabs would open the login page again.
    const accepted = this.follow('CONNECT_SUCCESS', tabIndexPage, () => getAuthData()?.tokenId !== login);
    // Once this page is closed, ignore the event, because the next pages open the login page themselves.
    const refused = this.follow('CONNECT_FAILED', loginPage, () => this.isGone);
    inject(DestroyRef).onDestroy(() => (this.isGone = true));
    // The server may have answered before this page was created.
    if (getSession().accountId) void (isLoginAccepted() ? accepted() : refused());
    setTimeout(() => this.revealSlogan(), 2000);
    afterNextRender(() => setTimeout(() => (this.url = 'assets/images/logo-sailing.svg'), 500));
  }

  /**
   * Opens `page` at the event `answer`, even after the splash screen has closed. Stops listening when `page` is open or
   * `isOutdated` returns true.
   */
  private follow(answer: string, page: AnyPageHandle, isOutdated = () => false): () => Promise<void> {
    const open = async () => {
      clearTimeout(this.fallback);
      if (isOutdated() || (await this.stack.setRoot(page))) document.removeEventListener(answer, open);
    };
    document.addEventListener(answer, open);
    return open;
  }

  private async giveUpWaiting(): Promise<void> {
    if (!(await this.stack.setRoot(tabIndexPage))) void this.stack.setRoot(loginPage);
  }

  private revealSlogan(): void {
    const reveal = setInterval(() => {
      this.arrnum.push(this.num++);
      if (this.num === this.txt.length) clearInterval(reveal);
    }, 500 / this.txt.length);
  }
}
