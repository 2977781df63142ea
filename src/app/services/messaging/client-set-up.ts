/** The set-up of a messaging client's script interface. It runs once, and whoever waits for it never sees it fail. */
export abstract class ClientSetUp {
  /** Whether the set-up has succeeded; where it has not, callers take another road. */
  $resolved = false;
  private running?: Promise<void>;

  $resolve(): Promise<void> {
    this.running ??= this.setUp().then(
      () => void (this.$resolved = true),
      (error) => console.error(error),
    );
    return this.running;
  }

  protected abstract setUp(): Promise<unknown>;
}

/** The address that a client signs: the page without its fragment. */
export function signedAddress(): string {
  return location.href.split('#')[0];
}
