import { Injectable, inject } from '@angular/core';
import { PhoneShell } from './phone-shell';
import { shell } from './globals';

/** What the phone tells about its connection. A browser tells nothing. */
@Injectable({ providedIn: 'root' })
export class NetworkState {
  private readonly phone = inject(PhoneShell);

  /** "none" without a connection, else its kind, such as "wifi". */
  get type(): string | undefined {
    return shell.navigator.connection?.type;
  }

  onDisconnect(handler: () => void): () => void {
    return this.phone.on('offline', handler);
  }

  onConnect(handler: () => void): () => void {
    return this.phone.on('online', handler);
  }
}
