/** Functions that the host lends the package. All start unset. */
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
      if (typeof hook !== 'function') throw new Error(`not implements function ${name}`);
      return hook(...args);
    }) as Hooks[Name];
  }
}
