/** Callbacks that the host app gives to a package (pay or car). All callbacks are undefined at first. */
export abstract class HostHooks<Hooks> {
  private hooks: Partial<Hooks> = {};

  /** Replaces all callbacks. Callbacks that are not in `hooks` become undefined. */
  configure(hooks: Partial<Hooks>): void {
    this.hooks = { ...hooks };
  }

  /** Returns a function that calls the callback `name`. The callback may be set later, but before the call. */
  protected hook<Name extends keyof Hooks & string>(name: Name): Hooks[Name] {
    return (async (...args: unknown[]) => {
      const hook = this.hooks[name];
      return typeof hook === 'function' ? hook(...args) : notImplements(name);
    }) as Hooks[Name];
  }
}

function notImplements(name: string): Promise<never> {
  return Promise.reject(new Error(`not implements function ${name}`));
}
