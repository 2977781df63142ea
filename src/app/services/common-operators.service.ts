import { Injectable, inject } from '@angular/core';
import { LogoutService } from './logout.service';

/** Signs the user out, for pages that don't know the component around all pages. */
@Injectable({ providedIn: 'root' })
export class CommonOperatorsService {
  private readonly ending = inject(LogoutService);

  logout(): Promise<void> {
    return this.ending.logout();
  }
}
