/** Marks each picture that can't be had: the theme shows a plain box in its place. */
export function markMissingPictures(): void {
  const mark = ({ type, target }: Event) => {
    if (target instanceof HTMLImageElement) target.toggleAttribute('data-missing', type === 'error');
  };
  // Neither event bubbles.
  for (const type of ['error', 'load']) document.addEventListener(type, mark, true);
}
