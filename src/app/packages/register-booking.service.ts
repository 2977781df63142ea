import { Injectable, inject } from '@angular/core';
import { HostApi } from '@api/http/host-api';
import { API } from '@api/rpc/client';
import { type IdentityInfo } from '@models/staff/identity-info';
import { Staff } from '@models/staff/staff';
import { ECertificateType } from '@models/staff/staff.enums';
import { EventBus } from '@shared/event-bus';
import { loginEnded, userChanged } from '@shared/login-topics';
import { urlPath } from '@shared/url-path';
import { BookingFormatService } from './booking-format.service';
import { type BookingTraveller } from './entry-services';

/** A member of staff as the package lists people. */
export interface BookingPerson {
  id: string;
  name: string;
  mobile: string;
  userFace?: string | null;
}

interface BookingToken {
  token: string;
  /** Whom it stands for. */
  staffId?: string;
  /** Minutes that it is good for. */
  expireMinute: number;
  /** When it was given out, in milliseconds. */
  time: number;
}

/** The host's side of the booking package: what the package asks of the app. */
@Injectable({ providedIn: 'root' })
export class RegisterBookingService {
  private readonly host = inject(HostApi).raw;
  private readonly format = inject(BookingFormatService);
  private tokenData?: BookingToken;

  constructor() {
    const bus = inject(EventBus);
    bus.subscribe(loginEnded, () => this.clearToken());
    bus.subscribe(userChanged, () => this.clearToken());
  }

  /** Hands the callbacks to the package, anew after every login. There is no package to take them yet. */
  async registerConfig(): Promise<void> {}

  /** Forgets the booking token, so that the next request asks for one of whoever is signed in then. */
  clearToken(): void {
    this.tokenData = undefined;
  }

  /** The token for the booking service; nothing when none can be had. */
  async getToken(): Promise<{ token: string } | undefined> {
    try {
      const staff = await Staff.getCurrent();
      const held = this.tokenData;
      if (held && held.staffId === staff?.id && Date.now() - held.time < held.expireMinute * 60_000) {
        return { token: held.token };
      }
      const path = urlPath`/api/v1/auth/getToken`;
      const { data } = await this.host.post<{ data: Omit<BookingToken, 'time' | 'staffId'> }>(path, {
        staffId: staff?.id,
      });
      this.tokenData = { ...data, staffId: staff?.id, time: Date.now() };
      return { token: data.token };
    } catch (error) {
      console.error(error);
      return undefined;
    }
  }

  /** The documents with which tickets are booked for somebody. */
  async getTraveller(staffId: string): Promise<BookingTraveller> {
    const types = [ECertificateType.ID, ECertificateType.PASSPORT, ECertificateType.HKMTP, ECertificateType.OTHERS];
    const staff = API.module('staff');
    const documents = await Promise.all(
      types.map((certificateType) => staff.getIdentityInfoBy({ staffId, certificateType })),
    );
    return this.format.formatTraveller(documents.flatMap((document) => (document as IdentityInfo | null) ?? []));
  }

  async getUserInfo(ids: string[]): Promise<BookingPerson[]> {
    const { data } = await this.host.post<{ data: Staff[] }>(urlPath`/api/v1/staff/byIds`, { ids });
    return data.map(({ id, name, mobile, avatar }) => ({ id, name, mobile, userFace: avatar }));
  }
}
