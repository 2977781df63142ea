import { defineCustomElement as defineToast } from '@ionic/core/components/ion-toast.js';

type Toast = HTMLElement & { message?: string; position?: string; dismiss(): Promise<boolean> };

/** The edges, in pixels, of the toasts in the middle of the screen. */
const places = new Map<Toast, { top: number; bottom: number }>();
const gap = 8;

export function defineCustomElement(): void {
  defineToast();
  document.addEventListener('ionToastWillPresent', makeRoom);
  document.addEventListener('ionToastWillDismiss', ({ target }) => places.delete(target as Toast));
}

/** Places a new toast below the others, so that the user can read them all. If there is no room, the others close. */
function makeRoom({ target }: Event): void {
  const toast = target as Toast;
  if (toast.position !== 'middle') return;
  // Ionic hides the toast until it is presented, but a hidden element has no height.
  toast.classList.remove('overlay-hidden');
  const height = toast.shadowRoot!.querySelector<HTMLElement>('[part=wrapper]')!.offsetHeight;
  const middle = (toast.clientHeight - height) / 2;
  let top = middle;
  // The toast must not cover a form's submit button.
  const buttons = [...document.querySelectorAll<Toast>('.cf-button[type=submit]')];
  const taken = [...places, ...buttons.map((button) => [button, button.getBoundingClientRect()] as const)];
  for (const [other, place] of taken.sort(([, one], [, next]) => one.top - next.top)) {
    if (other.message === toast.message) void other.dismiss();
    else if (top < place.bottom + gap && top + height + gap > place.top) top = place.bottom + gap;
  }
  if (top + height > toast.clientHeight) {
    for (const other of places.keys()) void other.dismiss();
    top = middle;
  }
  places.set(toast, { top, bottom: top + height });
  toast.style.translate = `0 ${top - middle}px`;
}
