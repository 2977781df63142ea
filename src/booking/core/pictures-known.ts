import { inject } from '@angular/core';
import { CFHttpService } from './http/cf-http.service';

/**
 * Creates a `pageCanEnter` hook that loads the address of the picture folder once, so later pages open without a
 * network.
 */
export function picturesKnown(): () => Promise<boolean> {
  const http = inject(CFHttpService);
  return async () => {
    if (!http.imgSourceUrl) await http.getImgBaseUrl();
    return true;
  };
}
