/** Marks each picture that fails to load, so that the theme shows a plain box in its place. */
export function markMissingPictures(): void {
  const mark = ({ type, target }: Event) => {
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-missing', type === 'error');
  };
  // Neither event bubbles, so the listener needs the capture phase.
  for (const type of ['error', 'load']) document.addEventListener(type, mark, true);
}
