import { Injectable, inject } from '@angular/core';
import { EventBus } from './event-bus';
import { type AuthData, currentStaffId, currentStaffName, storedLogin } from './login-keys';
import { identityChanged, loginShared } from './login-topics';
import { endKeys, storedRecord, storedText } from './stored-key';
import { changeUser, failIfLoginEnded } from './work';

interface User {
  accountId?: string;
  staffId?: string;
}

/**
 * The user whose data is stored on this device. If the servers end the login, this record stays, so the same user finds
 * unfinished forms again after the next login.
 */
const owner = storedRecord<User>('data_owner', 'device');
/** The user whose data is in the `sessionStorage` of this browser tab. */
const ownerOfTab = storedRecord<User>('tab_owner', 'device', 'session');
/** The account that signed out last. If the same account signs in next, it returns to its last company. */
const lastLeaver = storedText('last_leaver', 'device');
/** Whether the last user of this tab has signed out. */
const signedOut = storedText('signed_out', 'device', 'session');

/**
 * Only this class begins, changes or ends the login. When the user or the company changes:
 * - This class removes the stored data of the former user or company.
 * - The app ignores the answers to requests that are still running.
 * - The event `identityChanged` tells every service to delete its own data.
 *
 * Code that was started under a former login can't change the current login: it fails with `LoginEnded`.
 */
@Injectable({ providedIn: 'root' })
export class CurrentLogin {
  private readonly bus = inject(EventBus);
  /** True if the app was opened in this browser tab, for example by a link. False if the tab was only reloaded. */
  readonly isOpenedAnew: boolean;
  /** Whether the last login ended because none of the user's companies accepts this user. */
  isTurnedAway = false;
  /** The user whose data the open pages show. */
  private shown: User | undefined;

  constructor() {
    const accountId = storedLogin.get()?.accountId;
    if (accountId && !owner.get()) owner.set({ accountId, staffId: currentStaffId.get() });
    // If another tab has changed the user meanwhile, this tab still holds the former user's data.
    if (!isSame(ownerOfTab.get(), owner.get())) endKeys('person', ['session']);
    ownerOfTab.set((this.shown = owner.get()));
    const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    this.isOpenedAnew = start?.type === 'navigate';
    if (this.isOpenedAnew) signedOut.remove();
    addEventListener('storage', ({ key }) => this.follow(key));
    // The browser's back button may restore the app as it was before another user signed in.
    addEventListener('pageshow', ({ persisted }) => {
      if (persisted && !isSame(this.shown, owner.get())) this.follow(null);
    });
  }

  /**
   * The account that is signed in, or that was signed in until the servers ended the login. Undefined after a logout.
   * Known even if the browser has deleted all stored data.
   */
  get lastAccountId(): string | undefined {
    return (owner.get() ?? this.shown)?.accountId;
  }

  /** Stays true after a logout, even if the app is reloaded, until the user opens the app again. */
  get hasSignedOut(): boolean {
    return !!signedOut.get();
  }

  begin(login: Partial<AuthData>): void {
    const last = this.lastAccountId ?? lastLeaver.get();
    const staffId = !last || last === login.accountId ? currentStaffId.get() : undefined;
    this.passTo({ accountId: login.accountId, staffId }, () => {
      currentStaffId.set(staffId);
      storedLogin.set(login);
    });
    this.isTurnedAway = false;
  }

  /** Sets the staff record that the user acts as, which also determines the company. */
  actAs({ id, name }: { id: string; name?: string }): void {
    this.passTo({ accountId: storedLogin.get()?.accountId, staffId: id }, () => {
      currentStaffId.set(id);
      currentStaffName.set(name);
    });
  }

  /** Signs the user out, and removes the user's data. */
  end(): void {
    this.endForOtherUser();
    signedOut.set('1');
  }

  /**
   * Ends the login because a link or a messaging client has opened the app for another user. Unlike after `end`, the
   * app may sign in the other user automatically.
   */
  endForOtherUser(): void {
    failIfLoginEnded();
    // Remove these keys first, because `lastLeaver` might not fit into a full storage.
    endKeys('person');
    lastLeaver.set(this.lastAccountId ?? lastLeaver.get());
    this.setOwner(undefined);
    this.announce();
  }

  /** Ends a login that the servers no longer accept. The data stays, because the same user may sign in again. */
  lose(): void {
    failIfLoginEnded();
    storedLogin.remove();
    this.announce();
  }

  /**
   * Ends the login because none of the user's companies accepts this user. `signedOut` prevents an automatic login,
   * which would fail again.
   */
  turnAway(): void {
    this.lose();
    this.isTurnedAway = true;
    signedOut.set('1');
  }

  private passTo(user: User, store: () => void): void {
    failIfLoginEnded();
    const former = owner.get();
    if (former?.accountId !== user.accountId) endKeys('person');
    else if (former?.staffId && former.staffId !== user.staffId) endKeys('company');
    store();
    this.setOwner(user);
    this.announce();
  }

  /** Call this after all other changes, because other tabs reload the app when `owner` changes. */
  private setOwner(user: User | undefined): void {
    ownerOfTab.set((this.shown = user));
    owner.set(user);
  }

  private announce(): void {
    changeUser();
    this.bus.publish(identityChanged);
  }

  /** Handles a change of the login in another browser tab. Reloads the app if the user has changed. */
  private follow(key: string | null): void {
    const login = storedLogin.get();
    // When another user signs in on another tab, that tab stores the login first and `owner` last. In between, ignore
    // the new login, because this tab still shows the former user's data.
    const isOwn = !login || login.accountId === owner.get()?.accountId;
    if (key === storedLogin.name && isOwn && isSame(ownerOfTab.get(), owner.get())) {
      if (!login) this.announce();
      this.bus.publish(loginShared);
    }
    if (key !== null && key !== owner.name) return;
    changeUser();
    if (!owner.get()) signedOut.set('1');
    // The next user may not be allowed to see the current page, so remove the page from the address.
    history.replaceState(null, '', location.pathname + location.search);
    location.reload();
  }
}

function isSame(one: User | undefined, other: User | undefined): boolean {
  return one?.accountId === other?.accountId && one?.staffId === other?.staffId;
}
