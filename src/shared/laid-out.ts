/** Resolves when `box` has a size. Without a size, a map can't fit its content into the box. */
export function laidOut(box: HTMLElement): Promise<void> {
  return new Promise((done) => {
    const sizes = new ResizeObserver(() => {
      if (!box.clientHeight) return;
      sizes.disconnect();
      done();
    });
    sizes.observe(box);
  });
}
