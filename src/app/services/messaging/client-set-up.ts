import { keptOnceKnown } from '@shared/patience';

/** The set-up of a messaging client's script interface. Once is enough, and whoever waits for it never sees it fail. */
export abstract class ClientSetUp {
  /** Whether the set-up has succeeded; where it has not, callers take another road. */
  $resolved = false;
  private readonly ready = keptOnceKnown(async () => {
    await this.setUp();
    this.$resolved = true;
  });

  $resolve(): Promise<void> {
    return this.ready().catch((error) => console.error(error));
  }

  protected abstract setUp(): Promise<unknown>;
}

/** The address that a client signs: the page without its fragment. */
export function signedAddress(): string {
  return location.href.split('#')[0];
}
