import { Injectable, inject } from '@angular/core';
import { NetworkState } from '@app/platform/network-state';
import { EventBus, topic } from '@shared/event-bus';

export const networkOffline = topic('network:offline');
export const networkOnline = topic('network:online');

@Injectable({ providedIn: 'root' })
export class NetworkService {
  private readonly phone = inject(NetworkState);
  private readonly bus = inject(EventBus);
  private online = true;

  initializeNetworkEvents(): void {
    this.phone.onDisconnect(() => {
      // A change of network looks like a lost connection for a moment, so look again after a second.
      setTimeout(() => this.phone.type === 'none' && this.change(false), 1000);
    });
    this.phone.onConnect(() => this.change(true));
  }

  private change(online: boolean): void {
    if (online === this.online) return;
    this.online = online;
    this.bus.publish(online ? networkOnline : networkOffline);
  }
}
