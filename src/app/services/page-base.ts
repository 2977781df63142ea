import { Directive, inject } from '@angular/core';
import { ApiInitService } from '@api/api-init.service';
import { Overlays, type PageHooks } from '@app/navigation';
import { CurrentLogin } from '@shared/current-login';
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
  private readonly login = inject(CurrentLogin);
  protected readonly overlays = inject(Overlays);
  protected readonly bus = inject(EventBus);

  /** Refuses without a login. One that the server has refused is dropped after the user was told so. */
  async pageCanEnter(): Promise<boolean> {
    if (!storedLogin.get()) return false;
    if (!this.connection.needLogin) return true;
    void this.sendToLogin();
    return false;
  }

  private async sendToLogin(): Promise<void> {
    await this.overlays.alert({ title: '登录已失效', message: '将返回重新登录', outlivesLogin: true }).closed;
    this.login.lose();
    this.bus.publish(loginFailed);
    this.connection.needLogin = false;
  }
}
