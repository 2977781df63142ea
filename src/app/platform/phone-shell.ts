import { Injectable, NgZone, inject } from '@angular/core';
import { shell } from './globals';

/**
 * The phone that the app is installed on. In a browser `present` is false, `ready` comes at once, and all
 * the rest does nothing.
 */
@Injectable({ providedIn: 'root' })
export class PhoneShell {
  private readonly zone = inject(NgZone);
  private readonly listeners = new WeakMap<(event: never) => void, (event: Event) => void>();

  /** Fulfilled once the shell and its plugins can be used. */
  readonly ready = new Promise<void>((resolve) => {
    if (this.present) document.addEventListener('deviceready', () => resolve());
    else resolve();
  });

  get present(): boolean {
    return !!shell.cordova;
  }

  /** "Android" or "iOS"; known once the shell is ready. */
  get os(): string | undefined {
    return shell.device?.platform;
  }

  /**
   * Follows an event of the shell ("resume": the app is back in front; "backbutton": the hardware key, whose
   * own effect this replaces) or of a plugin. A handler is called once, however often it is registered.
   * Returns what ends it.
   */
  on<Data = unknown>(name: string, handler: (event: Event & Data) => void): () => void {
    let listener = this.listeners.get(handler);
    if (!listener) {
      listener = (event) => this.zone.run(() => handler(event as Event & Data));
      this.listeners.set(handler, listener);
    }
    document.addEventListener(name, listener);
    return () => document.removeEventListener(name, listener);
  }

  exitApp(): void {
    shell.navigator.app?.exitApp();
  }

  get keyboardOpen(): boolean {
    return !!shell.Keyboard?.isVisible;
  }

  /** Follows the on-screen keyboard, whose plugin tells the window and not the document. Returns what ends it. */
  onKeyboard(handler: (isOpen: boolean) => void): () => void {
    const names = ['keyboardDidShow', 'keyboardDidHide'];
    const listener = ({ type }: Event) => this.zone.run(() => handler(type === names[0]));
    names.forEach((name) => addEventListener(name, listener));
    return () => names.forEach((name) => removeEventListener(name, listener));
  }

  showKeyboard(): void {
    shell.Keyboard?.show?.();
  }

  closeKeyboard(): void {
    shell.Keyboard?.hide?.();
  }

  /** The colour behind clock and battery, as "#2A2B36". */
  colourStatusBar(colour: string): void {
    shell.StatusBar?.backgroundColorByHexString(colour);
  }
}
