/** Marks pictures that fail to load, so the theme shows a plain box instead. */
export function markMissingPictures(): void {
  const mark = ({ type, target }: Event) => {
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-missing', type === 'error');
  };
  // Neither event bubbles, so the listener needs the capture phase.
  for (const type of ['error', 'load']) document.addEventListener(type, mark, true);
}
