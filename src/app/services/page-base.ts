import { Directive, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { isSignedIn } from '@api/signature';
import { Overlays, type PageHooks, PagePlace } from '@app/navigation';
import { EventBus } from '@shared/event-bus';
import { loginFailed } from '@shared/login-topics';
import { LoginPrompt } from './login-prompt';

/**
 * Base of the pages that only a signed-in person may see. A page with an entry test of its own asks this one first:
 * `return (await super.pageCanEnter()) && …`.
 */
@Directive()
export abstract class PageBase implements PageHooks {
  private readonly connection = inject(ApiInitService);
  private readonly prompt = inject(LoginPrompt);
  private readonly ownPlace = inject(PagePlace, { optional: true });
  protected readonly overlays = inject(Overlays);
  protected readonly bus = inject(EventBus);

  /** Refuses without a login that the servers accept, and leads to the login page. */
  async pageCanEnter(): Promise<boolean> {
    if (isSignedIn() && !this.connection.needLogin) return true;
    // Whoever has gone back from the login page gets there again when they open something, and not by a mere return.
    const isOpened = this.ownPlace?.index === -1 && !!this.ownPlace.stack.top;
    if (isOpened) this.prompt.open();
    else this.bus.publish(loginFailed);
    return false;
  }
}
