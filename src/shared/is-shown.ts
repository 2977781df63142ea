/** False if the element or one of its parents has `display: none`. */
export function isShown(element: Element | null): boolean {
  return !!element?.getClientRects().length;
}

/** Resolves at once, or when the user returns from another app or browser tab. */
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
