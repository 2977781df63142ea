import { appFile } from './app-file';
import { cachedAnswer } from './timeouts';

/** Sets up a feature package, such as booking, when it is first used, so the app starts faster. */
export abstract class FirstUse {
  private connected?: () => Promise<void>;

  /** `connect` gives the package the functions of the host app that the package calls. */
  onFirstUse(connect: () => Promise<void>): void {
    this.connected = cachedAnswer(connect);
  }

  /** Resolves when the package is configured, or at once if `onFirstUse` was never called. */
  ready(): Promise<void> {
    return appFile(this.prepare);
  }

  /**
   * Like `ready`, but called before the user needs the package. So a failure doesn't reload the app, and the next call
   * tries again.
   */
  readonly prepare = async (): Promise<void> => {
    await this.connected?.();
  };
}
