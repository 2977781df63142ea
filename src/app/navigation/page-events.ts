import { Injectable } from '@angular/core';
import { EventManager } from '@angular/platform-browser';
import { apart } from '@shared/work';
import { pageAround } from './placed-page';

/** Makes what a template's listeners do the work of the page that they stand on. */
@Injectable()
export class PageEvents extends EventManager {
  override addEventListener(
    ...[element, name, handler, options]: Parameters<EventManager['addEventListener']>
  ): ReturnType<EventManager['addEventListener']> {
    // Whoever is at work while the element is made has no part in what the user does with it.
    const listener = (event: Event) =>
      apart(() => {
        const page = pageAround(element);
        return page ? page.begin(() => handler(event), tapped(element, event)) : handler(event);
      });
    return super.addEventListener(element, name, listener as typeof handler, options);
  }
}

/** What the user has tapped; for a form, the button that sends it. */
function tapped(element: Element, event: Event): Element | undefined {
  if (event.type === 'submit') return (event as SubmitEvent).submitter ?? undefined;
  return event.type === 'click' ? element : undefined;
}
