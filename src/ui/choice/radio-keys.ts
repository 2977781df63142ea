const steps: Record<string, number> = { ArrowDown: 1, ArrowRight: 1, ArrowUp: -1, ArrowLeft: -1 };
// Ionic's alerts handle the arrow keys themselves.
const groups = '[role=radiogroup]:not(ion-alert *)';

/**
 * In a group of radio buttons, the Tab key moves the focus to the chosen button, and then out of the group. The arrow
 * keys move the focus to the other buttons. With `data-marks`, they also choose the button. Use this only if a choice
 * has no immediate effect.
 */
export function followRadioKeys(): void {
  document.addEventListener('keydown', pressed);
}

function pressed(event: KeyboardEvent): void {
  if (event.key === 'Tab') document.querySelectorAll(groups).forEach(leaveOneStop);
  else moveOn(event);
}

function leaveOneStop(group: Element): void {
  const radios = radiosOf(group);
  const stop = radios.find((radio) => radio === document.activeElement) ?? radios.find(isChosen) ?? radios[0];
  for (const radio of radios) radio.tabIndex = radio === stop ? 0 : -1;
}

function moveOn(event: KeyboardEvent): void {
  const step = steps[event.key];
  const radio = (event.target as Element).closest<HTMLElement>('[role=radio]');
  const group = radio?.closest(groups);
  if (!step || !group) return;
  event.preventDefault();
  const radios = radiosOf(group);
  const next = radios[(radios.indexOf(radio!) + step + radios.length) % radios.length];
  next.focus();
  if (group.matches('[data-marks]')) next.click();
}

const radiosOf = (group: Element) => [...group.querySelectorAll<HTMLElement>('[role=radio]:not(:disabled)')];
const isChosen = (radio: Element) => radio.getAttribute('aria-checked') === 'true';
