import { Injectable, inject } from '@angular/core';
import { EventBus } from './event-bus';
import { type AuthData, currentStaffId, currentStaffName, storedLogin, storedStaff } from './login-keys';
import { identityChanged } from './login-topics';
import { endKeys, storedRecord } from './stored-key';
import { changeUser } from './work';

/** Whose data is stored here. It outlives a lost login, after which the same person finds what they were at. */
const owner = storedRecord<{ accountId?: string; staffId?: string }>('data_owner', 'device');

/**
 * The only way in which a login begins, ends or passes to another company, whoever brings that about. With it ends all
 * that belongs to the person or company: stored keys, requests under way, and what services hold in memory, which they
 * drop on `identityChanged`.
 */
@Injectable({ providedIn: 'root' })
export class CurrentLogin {
  private readonly bus = inject(EventBus);

  constructor() {
    addEventListener('storage', ({ key }) => this.follow(key));
  }

  /** Somebody has signed in. */
  begin(login: Partial<AuthData>): void {
    this.passTo(login.accountId, currentStaffId.get());
    storedLogin.set(login);
    this.announce();
  }

  /** The user acts as this staff record, and so in its company. */
  actAs({ id, name }: { id: string; name?: string }): void {
    this.passTo(storedLogin.get()?.accountId, id);
    currentStaffId.set(id);
    currentStaffName.set(name);
    this.announce();
  }

  /** The user has signed out: nothing of theirs stays. */
  end(): void {
    endKeys('person');
    owner.remove();
    this.announce();
  }

  /** The servers know the login no longer. Who signs in next may be the same person. */
  lose(): void {
    storedLogin.remove();
    storedStaff.remove();
    this.announce();
  }

  private passTo(accountId: string | undefined, staffId: string | undefined): void {
    const former = owner.get() ?? { accountId: storedLogin.get()?.accountId, staffId: currentStaffId.get() };
    if (former.accountId && former.accountId !== accountId) endKeys('person');
    else if (former.staffId && former.staffId !== staffId) endKeys('company');
    owner.set({ accountId, staffId });
  }

  private announce(): void {
    changeUser();
    this.bus.publish(identityChanged);
  }

  /** Another tab has changed the user: this one begins anew, for whoever that is. */
  private follow(key: string | null): void {
    if (key !== null && key !== owner.name) return;
    changeUser();
    // Not at the address of a page that the next one may not see.
    location.replace(location.pathname + location.search);
    location.reload();
  }
}
