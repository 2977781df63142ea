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

/** Whose data is stored here. It outlives a lost login, after which the same person finds what they were at. */
const owner = storedRecord<User>('data_owner', 'device');
/** Whose data is stored where only this tab can see it. */
const ownerOfTab = storedRecord<User>('tab_owner', 'device', 'session');
/** The account that has signed out last. Its company awaits it, and nobody else. */
const lastLeaver = storedText('last_leaver', 'device');
/** Whether the last user of this tab has signed out. */
const signedOut = storedText('signed_out', 'device', 'session');

/**
 * The only way in which a login begins, ends or passes to another company, whoever brings that about. With it ends all
 * that belongs to the person or company: stored keys, requests under way, and what services hold in memory, which they
 * drop on `identityChanged`. Work of a login that has ended changes nothing here: it fails with `LoginEnded`.
 */
@Injectable({ providedIn: 'root' })
export class CurrentLogin {
  private readonly bus = inject(EventBus);
  /** Whether the app was opened here, by a link or in a client, and not just loaded again. */
  readonly isOpenedAnew: boolean;
  /** Whether the last user was told that no company lets them in. */
  isTurnedAway = false;
  /** Whom the pages in memory show. */
  private shown: User | undefined;

  constructor() {
    const accountId = storedLogin.get()?.accountId;
    if (accountId && !owner.get()) owner.set({ accountId, staffId: currentStaffId.get() });
    // Another tab has changed the user while this one was asleep.
    if (!isSame(ownerOfTab.get(), owner.get())) endKeys('person', ['session']);
    ownerOfTab.set((this.shown = owner.get()));
    const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
    this.isOpenedAnew = start?.type === 'navigate';
    if (this.isOpenedAnew) signedOut.remove();
    addEventListener('storage', ({ key }) => this.follow(key));
    // The browser's back button brings the app as it was left, which may have been opened for somebody else since.
    addEventListener('pageshow', ({ persisted }) => {
      if (persisted && !isSame(this.shown, owner.get())) this.follow(null);
    });
  }

  /** Who is signed in, or was until the login was lost, be it with all that was stored. Nobody after a logout. */
  get lastAccountId(): string | undefined {
    return (owner.get() ?? this.shown)?.accountId;
  }

  /** Whether the last user has signed out, and the app was not opened anew since, by a link or in a client. */
  get hasSignedOut(): boolean {
    return !!signedOut.get();
  }

  /** Somebody has signed in. */
  begin(login: Partial<AuthData>): void {
    const last = this.lastAccountId ?? lastLeaver.get();
    const staffId = !last || last === login.accountId ? currentStaffId.get() : undefined;
    this.passTo({ accountId: login.accountId, staffId }, () => {
      currentStaffId.set(staffId);
      storedLogin.set(login);
    });
    this.isTurnedAway = false;
  }

  /** The user acts as this staff record, and so in its company. */
  actAs({ id, name }: { id: string; name?: string }): void {
    this.passTo({ accountId: storedLogin.get()?.accountId, staffId: id }, () => {
      currentStaffId.set(id);
      currentStaffName.set(name);
    });
  }

  /** The user has signed out: nothing of theirs stays. */
  end(): void {
    this.giveWay();
    signedOut.set('1');
  }

  /** Ends the login of who has not signed out, but finds the app opened for somebody else. */
  giveWay(): void {
    failIfLoginEnded();
    // This makes room for the name, where the phone had none left.
    endKeys('person');
    lastLeaver.set(this.lastAccountId ?? lastLeaver.get());
    this.setOwner(undefined);
    this.announce();
  }

  /** The servers know the login no longer. Who signs in next may be the same person. */
  lose(): void {
    failIfLoginEnded();
    storedLogin.remove();
    this.announce();
  }

  /** No company lets the user in. In this tab nobody signs them in again by itself, which would lead here once more. */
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

  /** Comes last, because other tabs begin anew on it. */
  private setOwner(user: User | undefined): void {
    ownerOfTab.set((this.shown = user));
    owner.set(user);
  }

  private announce(): void {
    changeUser();
    this.bus.publish(identityChanged);
  }

  /** Another tab has changed the login. With another user this one begins anew, for whoever that is. */
  private follow(key: string | null): void {
    const login = storedLogin.get();
    // Somebody else's comes a moment before their name, and is not for the pages of this one.
    const isOwn = !login || login.accountId === owner.get()?.accountId;
    if (key === storedLogin.name && isOwn && isSame(ownerOfTab.get(), owner.get())) {
      if (!login) this.announce();
      this.bus.publish(loginShared);
    }
    if (key !== null && key !== owner.name) return;
    changeUser();
    if (!owner.get()) signedOut.set('1');
    // Not at the address of a page that the next one may not see.
    history.replaceState(null, '', location.pathname + location.search);
    location.reload();
  }
}

function isSame(one: User | undefined, other: User | undefined): boolean {
  return one?.accountId === other?.accountId && one?.staffId === other?.staffId;
}
