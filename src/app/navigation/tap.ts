import { inject } from '@angular/core';
import { errorText } from '@shared/error-text';
import { Overlays } from './overlays';

export interface TapOptions {
  /** Covers the screen while the work goes on: the text of a loading overlay, or a loading service to start and end. */
  overlay?: string | { start(): void; end(): void };
  /** What the user is told about a failure, in place of `errorText(error)`. No text, no toast. */
  failure?: string | ((error: unknown) => string | undefined | void);
  /** Shows that text in place of the usual toast: a package's own, an alert, a line in the form. */
  toast?: (message: string) => void;
  /** Marks the usual toast as a warning. */
  warn?: boolean;
}

/**
 * Carries out what a tap starts: it is busy meanwhile, ignores a second tap, ends its overlay whatever happens and
 * tells the user of a failure. Make it where `inject` works; buttons that exclude each other share one.
 *
 *     protected readonly saving = new Tap();
 *     save() {
 *       return this.saving.run(async () => {
 *         await this.orders.save(this.form);
 *         await this.stack.pop();
 *       });
 *     }
 *
 *     <button class="cf-button" [attr.aria-busy]="saving.busy" (click)="save()">保存</button>
 */
export class Tap {
  private readonly overlays = inject(Overlays);
  private running = false;

  constructor(private readonly usual: TapOptions = {}) {}

  get busy(): boolean {
    return this.running;
  }

  /** Never rejects. Resolves with whether the work was done: false after a failure, and for a tap that was ignored. */
  async run(work: () => unknown, thisTime: TapOptions = {}): Promise<boolean> {
    if (this.running) return false;
    const options = { ...this.usual, ...thisTime };
    const uncover = this.cover(options);
    this.running = true;
    try {
      await work();
      return true;
    } catch (error) {
      console.error(error);
      this.tell(error, options);
      return false;
    } finally {
      this.running = false;
      uncover();
    }
  }

  private cover({ overlay }: TapOptions): () => void {
    if (overlay === undefined) return () => {};
    if (typeof overlay !== 'string') {
      overlay.start();
      return () => overlay.end();
    }
    const shown = this.overlays.loading(overlay);
    return () => void shown.close();
  }

  private tell(error: unknown, { failure = errorText, toast, warn }: TapOptions): void {
    const message = typeof failure === 'string' ? failure : failure(error);
    if (!message) return;
    if (toast) return toast(message);
    const cssClass = warn ? 'waring toastText' : 'toastText';
    this.overlays.toast({ message, duration: 3000, position: 'middle', cssClass });
  }
}
