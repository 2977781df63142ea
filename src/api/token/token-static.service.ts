import { Injectable } from '@angular/core';
import { identity } from '../identity';

/** Holds the bearer token that requests carry. */
@Injectable({ providedIn: 'root' })
export class TokenStaticService {
  private held?: { token: string; owner: string };

  /** Empty when there is none, or when it is that of another login or staff record. */
  get token(): string {
    return this.held && this.held.owner === identity() ? this.held.token : '';
  }

  set token(token: string) {
    this.held = { token, owner: identity() };
  }

  /** Holds a token for whoever it was given to. */
  hold(token: string, owner: string): void {
    this.held = { token, owner };
  }
}
