import { Directive, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { Overlays, type PageHooks } from '@app/navigation';
import { EventBus } from '@shared/event-bus';
import { storedLogin } from '@shared/login-keys';
import { loginFailed } from '@shared/login-topics';

/**
 * Base of the pages that only a signed-in person may see. A page with an entry test of its own asks this one first:
 * `return (await super.pageCanEnter()) && …`.
 */
@Directive()
export abstract class PageBase implements PageHooks {
  private readonly connection = inject(ApiInitService);
  protected readonly overlays = inject(Overlays);
  protected readonly bus = inject(EventBus);

  /** Refuses without a login that the servers accept, and leads to the login page. */
  async pageCanEnter(): Promise<boolean> {
    if (!storedLogin.get()) return false;
    if (this.connection.needLogin) this.bus.publish(loginFailed);
    return !this.connection.needLogin;
  }
}
