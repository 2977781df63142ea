const steps: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };

/**
 * Arrow keys lead from one radio of a group to the next, and choose it where the group has `data-marks`: there a choice
 * is only marked, and does not act at once. The screen kit's own alerts do so by themselves.
 */
export function followArrowKeys(): void {
  document.addEventListener('keydown', moveOn);
}

function moveOn(event: KeyboardEvent): void {
  const step = steps[event.key];
  const radio = (event.target as Element).closest<HTMLElement>('[role=radio]');
  const group = radio?.closest('[role=radiogroup]:not(ion-alert *)');
  if (!step || !group) return;
  event.preventDefault();
  const radios = [...group.querySelectorAll<HTMLElement>('[role=radio]:not(:disabled)')];
  const next = radios[(radios.indexOf(radio!) + step + radios.length) % radios.length];
  next.focus();
  if (group.matches('[data-marks]')) next.click();
}
