/** Resolves once an element has a size. A map can fit nothing into a box that has none yet. */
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
