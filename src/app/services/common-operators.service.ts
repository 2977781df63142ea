import { Injectable, inject } from '@angular/core';
import { LogoutService } from './logout.service';

/** Logs out for pages that hold no reference to the frame. */
@Injectable({ providedIn: 'root' })
export class CommonOperatorsService {
  private readonly ending = inject(LogoutService);

  logout(): Promise<void> {
    return this.ending.logout();
  }
}
