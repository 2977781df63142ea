import { Injectable, NgZone, inject } from '@angular/core';
import { shell } from './globals';

/**
 * The phone on which the app is installed. In a browser, `present` is false, `ready` resolves at once, and everything
 * else does nothing.
 */
@Injectable({ providedIn: 'root' })
export class PhoneShell {
  private readonly zone = inject(NgZone);
  private readonly listeners = new WeakMap<(event: never) => void, (event: Event) => void>();

  /** Resolves when the shell and its plugins can be used. */
  readonly ready = new Promise<void>((resolve) => {
    if (this.present) document.addEventListener('deviceready', () => resolve());
    else resolve();
  });

  get present(): boolean {
    return !!shell.cordova;
  }

  /** "Android" or "iOS". Undefined until the shell is ready. */
  get os(): string | undefined {
    return shell.device?.platform;
  }

  /**
   * Listens to an event of the shell or a plugin. "resume": the user has returned to the app. "backbutton": the
   * hardware key, whose normal effect the listener replaces. Adding a handler twice has no effect. Returns a function
   * that removes the handler.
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

  /**
   * The keyboard's events go to the window, so `on()` doesn't get them. Returns a function that removes the listener.
   */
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

  colourStatusBar(colour: string): void {
    shell.StatusBar?.backgroundColorByHexString(colour);
  }
}
