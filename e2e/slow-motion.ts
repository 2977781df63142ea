/**
 * `SLOW=1 npm test -- --only=e2e` makes the app as slow as on a busy machine: the server answers late, no page is
 * loaded in advance, and pages and overlays close late. A test that acts on a screen that is still closing then always
 * fails, not only once in a hundred runs.
 */
export const lag = process.env['SLOW'] ? 120 : 0;

/** Runs inside the page. */
export function slowDown(milliseconds: number): void {
  window.requestIdleCallback = () => 0;
  const delay = async (tag: string, method: string) => {
    const { prototype } = await customElements.whenDefined(tag);
    const atOnce = prototype[method];
    prototype[method] = async function (...args: unknown[]) {
      await new Promise((resolve) => setTimeout(resolve, milliseconds));
      return atOnce.apply(this, args);
    };
  };
  void delay('ion-router-outlet', 'commit');
  for (const overlay of ['modal', 'popover', 'alert', 'action-sheet']) void delay(`ion-${overlay}`, 'dismiss');
}
