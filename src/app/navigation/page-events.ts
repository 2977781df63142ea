import { Injectable } from '@angular/core';
import { EventManager } from '@angular/platform-browser';
import { runDetached } from '@shared/work';
import { pageAround } from './placed-page';

/**
 * Runs the event listeners of templates as tasks of their page, so that a slow listener can't change the screen any
 * more once the user has left the page.
 */
@Injectable()
export class PageEvents extends EventManager {
  override addEventListener(
    ...[element, name, handler, options]: Parameters<EventManager['addEventListener']>
  ): ReturnType<EventManager['addEventListener']> {
    // If Angular creates this element during another task, Zone.js would run the listener as a part of that task.
    // `runDetached()` prevents this.
    const listener = (event: Event) =>
      runDetached(() => {
        const page = pageAround(element);
        return page ? page.begin(() => handler(event), tapped(element, event)) : handler(event);
      });
    return super.addEventListener(element, name, listener as typeof handler, options);
  }
}

/** The control that the user has tapped. For a form, this is the button that submits it. */
function tapped(element: Element, event: Event): Element | undefined {
  if (event.type === 'submit') return (event as SubmitEvent).submitter ?? undefined;
  return event.type === 'click' ? element : undefined;
}
