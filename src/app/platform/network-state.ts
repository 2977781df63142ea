import { Injectable, inject } from '@angular/core';
import { PhoneShell } from './phone-shell';
import { shell } from './globals';

/** The state of the phone's connection. Unknown in a browser. */
@Injectable({ providedIn: 'root' })
export class NetworkState {
  private readonly phone = inject(PhoneShell);

  /** "none" without a connection, else the kind of connection, such as "wifi". */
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
