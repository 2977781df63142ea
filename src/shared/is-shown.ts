/** Whether an element, and all around it, has a place on the screen. */
export function isShown(element: Element | null): boolean {
  return !!element?.getClientRects().length;
}
