import { Injectable, inject } from '@angular/core';
import { LogoutService } from './logout.service';

/** Lets pages sign the user out. */
@Injectable({ providedIn: 'root' })
export class CommonOperatorsService {
  private readonly ending = inject(LogoutService);

  logout(): Promise<void> {
    return this.ending.logout();
  }
}
