import { cachedAnswer } from '@shared/timeouts';

/**
 * Sets up the script interface of WeChat or DingTalk, once for all callers. `$resolve()` never rejects, so check
 * `$resolved` afterwards.
 */
export abstract class ClientSetUp {
  /** If false, callers must do without the functions of WeChat or DingTalk. */
  $resolved = false;
  private readonly ready = cachedAnswer(async () => {
    await this.setUp();
    this.$resolved = true;
  });

  $resolve(): Promise<void> {
    return this.ready().catch((error) => console.error(error));
  }

  protected abstract setUp(): Promise<unknown>;
}

/** The servers sign the configuration for the page's address without the fragment. */
export function signedAddress(): string {
  return location.href.split('#')[0];
}
