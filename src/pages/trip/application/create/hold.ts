const longest = 5000;

/** Keeps a control from being used again for five seconds, or until it is released. */
export class Hold {
  private timer?: ReturnType<typeof setTimeout>;

  get isOn(): boolean {
    return this.timer !== undefined;
  }

  engage(): void {
    this.release();
    this.timer = setTimeout(() => this.release(), longest);
  }

  release(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
  }
}
