import { Component, DestroyRef, afterNextRender, inject } from '@angular/core';
import { getSession, isLoginAccepted } from '@api/rpc/client';
import { getAuthData } from '@api/signature';
import { type AnyPageHandle, PageStack } from '@app/navigation';
import { tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';

/** Milliseconds that the servers have to say whether the stored login still holds. */
const patience = 7000;

/** Bridges the time until the connection has told whether the visitor is signed in. */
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
  /** The character to reveal next, and those that are there. */
  num = 0;
  readonly arrnum: number[] = [];
  url = '';

  private readonly stack = inject(PageStack);
  private isGone = false;
  private readonly fallback = setTimeout(() => this.giveUpWaiting(), patience);

  constructor() {
    const login = getAuthData()?.tokenId;
    // A new login leads into the app by itself once it is complete. Entered before that, the app would log out again.
    const accepted = this.follow('CONNECT_SUCCESS', tabIndexPage, () => getAuthData()?.tokenId !== login);
    // A login that is lost later on leads to the login page by itself too.
    const refused = this.follow('CONNECT_FAILED', loginPage, () => this.isGone);
    inject(DestroyRef).onDestroy(() => (this.isGone = true));
    // The answer may have come before this page.
    if (getSession().accountId) void (isLoginAccepted() ? accepted() : refused());
    setTimeout(() => this.revealSlogan(), 2000);
    afterNextRender(() => setTimeout(() => (this.url = 'assets/images/logo-sailing.svg'), 500));
  }

  /** Opens a page on an answer of the servers. That outlives this page until it has happened once, or is outdated. */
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
