/**
 * `SLOW=1 npm test -- --only=e2e` makes the moments long that are only long on a busy machine: the server answers
 * late, no page is fetched ahead, and a page or overlay stays a while before it makes room. A test that acts on the
 * screen that is just being left fails then every time, and not once in a hundred runs.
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
