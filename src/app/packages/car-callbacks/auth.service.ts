// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { type AuthData } from '@shared/login-keys';
import { BaseService, type CustomerError } from './base.service';
import { type LoggedStaff, TokenStorage } from './token-storage';

/** Signs in to the car service's own auth server, which also accepts the app's login. */
@Injectable({ providedIn: 'root' })
export class AuthService extends BaseService {
  private readonly tokens = inject(TokenStorage);

  async login(account: string, pwd: string, openId?: string): Promise<void> {
    try {
      const { token, staff } = await this.askAuthServer<{ token: AuthData; staff: LoggedStaff }>('/api/v1/auth/login', {
        account,
        pwd,
        openId,
      });
      this.tokens.setLoggedToken(token);
      this.tokens.setLoggedStaff({ ...staff, mobile: account });
    } catch (error) {
      const { code, msg } = error as Partial<CustomerError>;
      this.handleError(code, msg);
    }
  }

  async getCarServiceToken(): Promise<unknown> {
    const stored = this.tokens.getCarToken();
    if (stored) return stored;
    const staff = this.tokens.getLoggedStaff();
    if (!staff) throw new Error('NEED LOGIN!');
    const token = await this.askAuthServer('/api/v1/auth/getToken', { staffId: staff.id });
    this.tokens.setCarToken(token);
    return token;
  }

  /** The separate token of the car service stays stored. */
  logout(): void {
    this.tokens.clearLoggedStaff();
    this.tokens.clearLoggedToken();
  }
}
