import { Injectable, inject } from '@angular/core';
import { storedToken } from '@api/token/token.service';
import { LogoutService } from './logout.service';

@Injectable({ providedIn: 'root' })
export class CommonOperatorsService {
  private readonly ending = inject(LogoutService);

  /** Logs out as `LogoutService` does, and takes the stored token of the booking, car and pay services along. */
  async logout(): Promise<void> {
    await this.ending.logout();
    storedToken.remove();
  }
}
