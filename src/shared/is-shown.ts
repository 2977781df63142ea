/** Whether an element, and all around it, has a place on the screen. */
export function isShown(element: Element | null): boolean {
  return !!element?.getClientRects().length;
}

/** Waits until the user has the app before them, and not another one or another tab. */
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
