import { Injectable, inject } from '@angular/core';
import { digest } from '@api/digest';
import { getAuthData, isComplete } from '@api/signature';
import { isDingTalk } from '@app/platform/clients';
import { CurrentLogin } from '@shared/current-login';
import { storedRecord, storedText } from '@shared/stored-key';

/** What the user was last named by, and who that was. */
const lastNamed = storedRecord<{ by: string; accountId: string }>('last_named', 'device');
/** What this tab was opened with, once it is known who uses it. A reload asks nothing anew. */
const settled = storedText('opened_with', 'device', 'session');

/**
 * Whom a messaging client, an agent or the office has opened the app for: they leave it in the page's address, or in a
 * cookie. It may be somebody else than the owner of the stored login.
 */
@Injectable({ providedIn: 'root' })
export class OpenedFor {
  private readonly login = inject(CurrentLogin);
  private readonly address = new URLSearchParams(location.search);
  /** DingTalk itself names the user, with a new code each time. */
  private readonly isInDingTalk = !!this.address.get('corpid') && isDingTalk();
  /** Whether the address names somebody. The cookie alone may be of no use to this app. */
  readonly isByAddress = this.isInDingTalk || ['code', 'usrId'].some((name) => this.address.get(name));
  /** What names the user, as a digest: nobody can sign in with that. Empty when nothing does. */
  private readonly by = this.isByAddress || getCookie('LtpaToken') ? digest(this.traces()) : '';

  /** Whether the stored login may be that of somebody else. Nothing opens until that is known. */
  isInDoubt: boolean;

  constructor() {
    if (this.login.isOpenedAnew) settled.remove();
    const login = getAuthData();
    const last = lastNamed.get();
    const isKnown = this.by === settled.get() || (last?.by === this.by && last.accountId === login?.accountId);
    this.isInDoubt = !!this.by && isComplete(login) && !isKnown && !this.login.hasSignedOut;
  }

  /** This account uses the app now: the one that is named, or that somebody has typed. */
  settle(accountId: string, isNamed: boolean): void {
    if (!this.by) return;
    settled.set(this.by);
    // A code or cookie is that of one visit. A link of an agent names the same person the next time too.
    const isLasting = !this.isInDingTalk && (isNamed || !this.address.get('usrId'));
    if (isLasting) lastNamed.set({ by: this.by, accountId });
  }

  private traces(): string {
    return JSON.stringify([
      ...['code', 'usrId', 'corpid'].map((name) => this.address.get(name)),
      getCookie('LtpaToken'),
    ]);
  }
}

/** The value of a cookie of the page; empty when there is none. */
export function getCookie(name: string): string {
  const cookie = document.cookie.split('; ').find((each) => each.startsWith(`${name}=`));
  return cookie?.slice(name.length + 1) ?? '';
}
