import { Injectable } from '@angular/core';

/** Holds the bearer token that requests carry. */
@Injectable({ providedIn: 'root' })
export class TokenStaticService {
  /** An empty text if there is no token. */
  token = '';
}
