/** Functions of the host app that a feature package, pay or car, can call. `configure` sets them. */
export abstract class HostHooks<Hooks> {
  private hooks: Partial<Hooks> = {};

  configure(hooks: Partial<Hooks>): void {
    this.hooks = { ...hooks };
  }

  /**
   * The returned function looks up the callback `name` at each call, because the host app may set the callback later.
   */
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
