import { DestroyRef, Injectable, Injector, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { Staff } from '@models/staff/staff';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { urlPath } from '@shared/url-path';
import { HostConnection } from '../../booking/core/host-connection';

interface BookingToken {
  token: string;
  /** Minutes that it is good for. */
  expireMinute: number;
}

/** The host's side of the booking package. It is part of the app's start; the callbacks come when they are needed. */
@Injectable({ providedIn: 'root' })
export class RegisterBookingService {
  private readonly host = inject(HostApi);
  private readonly connection = inject(HostConnection);
  private readonly injector = inject(Injector);
  /** With the time when it was given out, in milliseconds. */
  private tokenData?: BookingToken & { time: number };

  constructor() {
    inject(EventBus).subscribe(identityChanged, () => this.clearToken(), inject(DestroyRef));
  }

  /** Sees to it that the package gets the callbacks before its next use, anew after every login. */
  async registerConfig(): Promise<void> {
    this.connection.onFirstUse(async () => {
      const { BookingCallbacks } = await import('./booking-callbacks/booking-callbacks');
      await this.injector.get(BookingCallbacks).handOver(() => this.getToken());
    });
  }

  /** Forgets the booking token, so that the next request asks for one of whoever is signed in then. */
  clearToken(): void {
    this.tokenData = undefined;
  }

  /** The token for the booking service; nothing when none can be had. */
  async getToken(): Promise<{ token: string } | undefined> {
    try {
      const held = this.tokenData;
      if (held && Date.now() - held.time < held.expireMinute * 60_000) return { token: held.token };
      const staffId = (await Staff.getCurrent())?.id;
      const { token, expireMinute } = await this.host.renew<BookingToken>(urlPath`/api/v1/auth/getToken`, { staffId });
      this.tokenData = { token, expireMinute, time: Date.now() };
      return { token };
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }
}
