import { Injectable } from '@angular/core';

/** Holds the bearer token that requests carry. */
@Injectable({ providedIn: 'root' })
export class TokenStaticService {
  token = '';
}
