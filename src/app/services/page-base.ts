import { Directive, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { isSignedIn } from '@api/signature';
import { Overlays, type PageHooks, PagePlace } from '@app/navigation';
import { EventBus } from '@shared/event-bus';
import { loginFailed } from '@shared/login-topics';
import { LoginPrompt } from './login-prompt';

/**
 * Base class for pages that need a login. A subclass with its own `pageCanEnter` calls this one first: `return (await
 * super.pageCanEnter()) && …`.
 */
@Directive()
export abstract class PageBase implements PageHooks {
  private readonly connection = inject(ApiInitService);
  private readonly prompt = inject(LoginPrompt);
  private readonly ownPlace = inject(PagePlace, { optional: true });
  protected readonly overlays = inject(Overlays);
  protected readonly bus = inject(EventBus);

  /** Without a valid login, returns false and usually opens the login page. */
  async pageCanEnter(): Promise<boolean> {
    if (isSignedIn() && !this.connection.needLogin) return true;
    // If the user opens this page, always open the login page. If they only go back to this page, don't reopen a login
    // page that they have closed.
    const isOpened = this.ownPlace?.index === -1 && !!this.ownPlace.stack.top;
    if (isOpened) this.prompt.open();
    else this.bus.publish(loginFailed);
    return false;
  }
}
