/** Functions that the host lends a package. All start unset. */
export abstract class HostHooks<Hooks> {
  private hooks: Partial<Hooks> = {};

  /** Replaces all of them: one that the record lacks is unset afterwards. */
  configure(hooks: Partial<Hooks>): void {
    this.hooks = { ...hooks };
  }

  /** Calls whatever is set under that name at the time of the call. */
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
