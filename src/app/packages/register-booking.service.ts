import { DestroyRef, Injectable, Injector, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { Staff } from '@models/staff/staff';
import { EventBus } from '@shared/event-bus';
import { identityChanged } from '@shared/login-topics';
import { urlPath } from '@shared/url-path';
import { HostConnection } from '../../booking/core/host-connection';

interface BookingToken {
  token: string;
  /** Minutes for which the token is valid. */
  expireMinute: number;
}

/** Connects the booking package to this app. Most of the code for this is loaded when the package is first used. */
@Injectable({ providedIn: 'root' })
export class RegisterBookingService {
  private readonly host = inject(HostApi);
  private readonly connection = inject(HostConnection);
  private readonly injector = inject(Injector);
  /** `time` is when the token was issued, in milliseconds since 1970. */
  private tokenData?: BookingToken & { time: number };

  constructor() {
    inject(EventBus).subscribe(identityChanged, () => this.clearToken(), inject(DestroyRef));
  }

  async registerConfig(): Promise<void> {
    this.connection.onFirstUse(async () => {
      const { BookingCallbacks } = await import('./booking-callbacks/booking-callbacks');
      await this.injector.get(BookingCallbacks).handOver(() => this.getToken());
    });
  }

  /** Called when the login or the company changes, so the next request gets a new token. */
  clearToken(): void {
    this.tokenData = undefined;
  }

  /** Undefined if the server gives no token at the moment. */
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
