import { Injectable, inject } from '@angular/core';
import { EventBus } from '@shared/event-bus';
import { loginFailed } from '@shared/login-topics';

/** Keeps a lost login from opening the login page again and again. */
@Injectable({ providedIn: 'root' })
export class LoginPrompt {
  /** Whether the next lost login opens the login page. A login sets it again. */
  isFirst = true;
  /** The last link or notice that came while nobody was signed in to see its page. The next login leads there. */
  link?: string;
  private readonly bus = inject(EventBus);

  /** For who has just asked for something that needs a login: the login page opens each time. */
  open(): void {
    this.isFirst = true;
    this.bus.publish(loginFailed);
  }
}
