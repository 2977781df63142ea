import { Injectable, NgZone, inject } from '@angular/core';
import { type AppLink, type QuickAction, shell } from './globals';

export type { AppLink };

/** Web addresses that the phone opens with the app instead of a browser. */
@Injectable({ providedIn: 'root' })
export class UniversalLinks {
  private readonly zone = inject(NgZone);

  get available(): boolean {
    return !!shell.universalLinks;
  }

  /**
   * Calls `handler` for the links that the installed app's configuration assigns to this event name. A second call
   * replaces the handler. The new handler also gets the link that has opened the app.
   */
  on(event: string, handler: (link: AppLink) => void): void {
    shell.universalLinks?.unsubscribe(event);
    shell.universalLinks?.subscribe(event, (link) => this.zone.run(() => handler(link)));
  }
}

/** The menu that opens after a long press on the app's icon. */
@Injectable({ providedIn: 'root' })
export class QuickActions {
  private readonly zone = inject(NgZone);

  /** Whether the app has the plugin for this menu. Not every phone supports the menu: see `isSupported()`. */
  get available(): boolean {
    return !!shell.ThreeDeeTouch;
  }

  async isSupported(): Promise<boolean> {
    const plugin = shell.ThreeDeeTouch;
    return !!plugin && new Promise((resolve) => plugin.isAvailable(resolve));
  }

  onForceTouch(handler: (touch: unknown) => void): void {
    shell.ThreeDeeTouch?.watchForceTouches(handler);
  }

  /** `opened` is called when the user opens the app with one of these menu entries. */
  configure(actions: readonly QuickAction[], opened: (action: QuickAction) => void): void {
    if (!shell.ThreeDeeTouch) return;
    shell.ThreeDeeTouch.onHomeIconPressed = (action) => this.zone.run(() => opened(action));
    shell.ThreeDeeTouch.configureQuickActions(actions);
  }
}
