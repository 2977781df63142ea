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
 * The user whose data is stored on this device. If the servers end the login, this record stays, so that the same user
 * finds unfinished entries again after the next login.
 */
const owner = storedRecord<User>('data_owner', 'device');
/** The user whose data is in `sessionStorage`, which only this browser tab can read. */
const ownerOfTab = storedRecord<User>('tab_owner', 'device', 'session');
/** The account that signed out last. If the same account signs in next, it returns to its last company. */
const lastLeaver = storedText('last_leaver', 'device');
/** Whether the last user of this tab has signed out. */
const signedOut = storedText('signed_out', 'device', 'session');

/**
 * Begins, changes and ends the login. No other code may do this. When the user or the company changes:
 * - This class removes the stored data of the former user or company.
 * - The app ignores the answers to requests that are still running.
 * - Each service deletes its own data when it receives the event `identityChanged`.
 *
 * Code that was started under a former login can't change the current login: it fails with `LoginEnded`.
 */
@Injectable({ providedIn: 'root' })
export class CurrentLogin {
  private readonly bus = inject(EventBus);
  /**
   * True if the app was opened in this browser tab, for example by a link or in a messaging client. False if the tab
   * was only reloaded.
   */
  readonly isOpenedAnew: boolean;
  /** Whether the last login ended because none of the user's companies accepts this user. */
  isTurnedAway = false;
  /** The user whose data the open pages show. */
  private shown: User | undefined;

  constructor() {
    const accountId = storedLogin.get()?.accountId;
    if (accountId && !owner.get()) owner.set({ accountId, staffId: currentStaffId.get() });
    // Another tab has changed the user while this tab was inactive. So remove the former user's data from this tab.
    if (!isSame(ownerOfTab.get(), owner.get())) endKeys('person', ['session']);
    ownerOfTab.set((this.shown = owner.get()));
    const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    this.isOpenedAnew = start?.type === 'navigate';
    if (this.isOpenedAnew) signedOut.remove();
    addEventListener('storage', ({ key }) => this.follow(key));
    // The browser's back button may restore the app from its cache, although another user has signed in since.
    addEventListener('pageshow', ({ persisted }) => {
      if (persisted && !isSame(this.shown, owner.get())) this.follow(null);
    });
  }

  /**
   * The account that is signed in. If the servers have ended the login, the account that was signed in before.
   * Undefined after a logout. This also works if the browser has deleted all stored data.
   */
  get lastAccountId(): string | undefined {
    return (owner.get() ?? this.shown)?.accountId;
  }

  /**
   * Whether the last user has signed out. Reset when the app is opened again, for example by a link or in a messaging
   * client.
   */
  get hasSignedOut(): boolean {
    return !!signedOut.get();
  }

  /** Stores the login of a user who has just signed in. */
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

  /** Signs the user out, and removes all of the user's data. */
  end(): void {
    this.endForOtherUser();
    signedOut.set('1');
  }

  /**
   * Ends the login because a messaging client or a link has opened the app for another user. Unlike after `end`, the
   * other user can be signed in automatically.
   */
  endForOtherUser(): void {
    failIfLoginEnded();
    // Removes the user's keys first. Otherwise, `lastLeaver` might not fit into a full storage.
    endKeys('person');
    lastLeaver.set(this.lastAccountId ?? lastLeaver.get());
    this.setOwner(undefined);
    this.announce();
  }

  /** Ends a login that the servers no longer accept. The user's data stays, because the same user may sign in again. */
  lose(): void {
    failIfLoginEnded();
    storedLogin.remove();
    this.announce();
  }

  /**
   * Ends the login because none of the user's companies accepts this user. `signedOut` prevents an automatic login in
   * this browser tab, which would fail in the same way.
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

  /** Handles a change of the login in another browser tab. If the user has changed, this tab reloads the app. */
  private follow(key: string | null): void {
    const login = storedLogin.get();
    // When another user signs in on another tab, that tab stores the login first, and `owner` a moment later. Until
    // then, ignore the new login, because the pages of this tab still show the former user's data.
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
