import { Injectable } from '@angular/core';
import { EventManager } from '@angular/platform-browser';
import { runDetached } from '@shared/work';
import { pageAround } from './placed-page';

/**
 * Runs the event listeners in templates as tasks of their page, so a slow listener can't change the screen after the
 * user has left the page.
 */
@Injectable()
export class PageEvents extends EventManager {
  override addEventListener(
    ...[element, name, handler, options]: Parameters<EventManager['addEventListener']>
  ): ReturnType<EventManager['addEventListener']> {
    // Without `runDetached()`, the listener would belong to the task that has created the element. The next login ends
    // this task, and the listener would then fail.
    const listener = (event: Event) =>
      runDetached(() => {
        const page = pageAround(element);
        return page ? page.begin(() => handler(event), tapped(element, event)) : handler(event);
      });
    return super.addEventListener(element, name, listener as typeof handler, options);
  }
}

/** The tapped control. For a form, this is the submit button. */
function tapped(element: Element, event: Event): Element | undefined {
  if (event.type === 'submit') return (event as SubmitEvent).submitter ?? undefined;
  return event.type === 'click' ? element : undefined;
}
