import { appFile } from './app-file';
import { cachedAnswer } from './timeouts';

/**
 * Sets up a feature package, such as booking, when it is first used. So the app starts faster, because it doesn't load
 * the package at startup.
 */
export abstract class FirstUse {
  private connected?: () => Promise<void>;

  /** Sets the function that configures the package. It replaces the former function. */
  onFirstUse(connect: () => Promise<void>): void {
    this.connected = cachedAnswer(connect);
  }

  /** Resolves when the package is configured, or at once if `onFirstUse` was never called. */
  ready(): Promise<void> {
    return appFile(this.prepare);
  }

  /**
   * Like `ready`, but for a setup in advance, when no user is waiting. A failure never reloads the app, and the next
   * call tries again.
   */
  readonly prepare = async (): Promise<void> => {
    await this.connected?.();
  };
}
