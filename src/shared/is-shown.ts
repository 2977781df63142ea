/** False if the element or one of its parents has `display: none`. */
export function isShown(element: Element | null): boolean {
  return !!element?.getClientRects().length;
}

/** Resolves when the user sees the app: at once, or on the return from another app or browser tab. */
export function inFront(): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (document.hidden) return;
      document.removeEventListener('visibilitychange', look);
      resolve();
    };
    document.addEventListener('visibilitychange', look);
    look();
  });
}
