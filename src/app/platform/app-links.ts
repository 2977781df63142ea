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
   * Follows the links configured under an event name. Repeating it replaces the former handler, and brings
   * the link that woke the app.
   */
  on(event: string, handler: (link: AppLink) => void): void {
    shell.universalLinks?.unsubscribe(event);
    shell.universalLinks?.subscribe(event, (link) => this.zone.run(() => handler(link)));
  }
}

/** The menu behind the app's icon on the home screen. */
@Injectable({ providedIn: 'root' })
export class QuickActions {
  private readonly zone = inject(NgZone);

  /** Whether the phone has a plugin for it at all; whether it supports the menu, `isSupported` tells. */
  get available(): boolean {
    return !!shell.ThreeDeeTouch;
  }

  async isSupported(): Promise<boolean> {
    const plugin = shell.ThreeDeeTouch;
    return !!plugin && new Promise((resolve) => plugin.isAvailable(resolve));
  }

  /** Follows hard presses on the screen. */
  onForceTouch(handler: (touch: unknown) => void): void {
    shell.ThreeDeeTouch?.watchForceTouches(handler);
  }

  /** Sets the entries, and what happens when the app is opened through one. */
  configure(actions: readonly QuickAction[], opened: (action: QuickAction) => void): void {
    if (!shell.ThreeDeeTouch) return;
    shell.ThreeDeeTouch.onHomeIconPressed = (action) => this.zone.run(() => opened(action));
    shell.ThreeDeeTouch.configureQuickActions(actions);
  }
}
