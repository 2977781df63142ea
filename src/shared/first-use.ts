import { appFile } from './app-file';
import { cachedAnswer } from './timeouts';

/**
 * Delays the setup of a package (booking or car) until its first use. So the app starts without loading the package and
 * the host app's callbacks.
 */
export abstract class FirstUse {
  private connected?: () => Promise<void>;

  /** Sets the function that gives the host app's callbacks to the package. It replaces the former function. */
  onFirstUse(connect: () => Promise<void>): void {
    this.connected = cachedAnswer(connect);
  }

  /** Resolves when the package is configured, or at once if the host app has set no function for this. */
  ready(): Promise<void> {
    return appFile(this.prepare);
  }

  /** Like `ready`, but for a setup in advance, when no user is waiting. After a failure, the next call tries again. */
  readonly prepare = async (): Promise<void> => {
    await this.connected?.();
  };
}
