import { Injectable, inject } from '@angular/core';
import { digest } from '@api/digest';
import { getAuthData, isComplete } from '@api/signature';
import { isDingTalk } from '@app/platform/clients';
import { CurrentLogin } from '@shared/current-login';
import { storedRecord, storedText } from '@shared/stored-key';

/** `by` is a digest of the last URL or cookie that has named a user, and `accountId` the account that was then used. */
const lastNamed = storedRecord<{ by: string; accountId: string }>('last_named', 'device');
/**
 * A digest of the URL or cookie that has named the user of this tab. So the servers aren't asked again after a reload.
 */
const settled = storedText('opened_with', 'device', 'session');

/**
 * A messaging client, a travel agent or the office portal may open the app for a certain user, named in the URL or in a
 * cookie. The stored login may belong to another user.
 */
@Injectable({ providedIn: 'root' })
export class OpenedFor {
  private readonly login = inject(CurrentLogin);
  private readonly address = new URLSearchParams(location.search);
  /** Whether the app runs in DingTalk, which names the user by a new code at each start. */
  private readonly isInDingTalk = !!this.address.get('corpid') && isDingTalk();
  /**
   * Whether the URL or DingTalk names the user. The cookie is less reliable, because other web apps of the company use
   * it, too.
   */
  readonly isByAddress = this.isInDingTalk || ['code', 'usrId'].some((name) => this.address.get(name));
  /**
   * A digest of the codes or ids in the URL or cookie that name the user. Empty if there are none. The digest can't be
   * used to sign in.
   */
  private readonly by = this.isByAddress || getCookie('LtpaToken') ? digest(this.traces()) : '';

  /**
   * Whether the stored login may belong to another user than the one for whom the app was opened. No page opens before
   * this is clear.
   */
  isInDoubt: boolean;

  constructor() {
    if (this.login.isOpenedAnew) settled.remove();
    const login = getAuthData();
    const last = lastNamed.get();
    const isKnown = this.by === settled.get() || (last?.by === this.by && last.accountId === login?.accountId);
    this.isInDoubt = !!this.by && isComplete(login) && !isKnown && !this.login.hasSignedOut;
  }

  /**
   * Stores which account uses the app. `isNamed` is true if the URL or cookie named this account, false if the user
   * typed it.
   */
  settle(accountId: string, isNamed: boolean): void {
    if (!this.by) return;
    settled.set(this.by);
    // The next time, the app trusts the stored account without asking the servers. So don't store one that the user has
    // typed after a travel agent's link, which may name another person. In DingTalk, store none, because the URL
    // doesn't say who the user is.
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

export function getCookie(name: string): string {
  const cookie = document.cookie.split('; ').find((each) => each.startsWith(`${name}=`));
  return cookie?.slice(name.length + 1) ?? '';
}
