import { Injectable } from '@angular/core';

/** Holds the bearer token that requests carry; empty when there is none. */
@Injectable({ providedIn: 'root' })
export class TokenStaticService {
  token = '';
}
