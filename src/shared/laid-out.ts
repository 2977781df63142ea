/**
 * Resolves when an element has a size. Maps need this, because they can't fit their content into a box without a size.
 */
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
