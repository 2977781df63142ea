import { appFile } from './app-file';
import { keptOnceKnown } from './patience';

/**
 * Lets the host put off configuring a package until somebody uses it, so that neither the package nor the host's
 * callbacks are part of the app's start.
 */
export abstract class FirstUse {
  private connected?: () => Promise<void>;

  /** `connect` hands the host's callbacks to the package. It takes the place of the one before. */
  onFirstUse(connect: () => Promise<void>): void {
    this.connected = keptOnceKnown(connect);
  }

  /** Resolves once the package is configured, if the host means to. */
  ready(): Promise<void> {
    return appFile(this.prepare);
  }

  /** `ready` for what nobody waits for yet. After a failure the next call tries again. */
  readonly prepare = async (): Promise<void> => {
    await this.connected?.();
  };
}
