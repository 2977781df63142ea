import { appFile } from './app-file';
import { cachedAnswer } from './timeouts';

/** Sets up a feature package, such as booking, when it is first used, so the app starts faster. */
export abstract class FirstUse {
  private connected?: () => Promise<void>;

  /** `connect` configures the package. A later call replaces `connect`. */
  onFirstUse(connect: () => Promise<void>): void {
    this.connected = cachedAnswer(connect);
  }

  /** Resolves when the package is configured, or at once if `onFirstUse` was never called. */
  ready(): Promise<void> {
    return appFile(this.prepare);
  }

  /** Like `ready`, but for a setup in advance. A failure never reloads the app, and the next call tries again. */
  readonly prepare = async (): Promise<void> => {
    await this.connected?.();
  };
}
