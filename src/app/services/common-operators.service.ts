/*
 * Passes logout requests on to `LogoutService`, whose running logout is shared by its callers.
 */
import { Injectable, inject } from '@angular/core';
import { LogoutService } from './logout.service';

@Injectable({ providedIn: 'root' })
export class CommonOperatorsService {
  private readonly ending = inject(LogoutService);

  logout(): Promise<void> {
    return this.ending.logout();
  }
}
