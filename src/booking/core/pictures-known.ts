import { inject } from '@angular/core';
import { CFHttpService } from './http/cf-http.service';

/**
 * For pages that need the address of the picture folder: `readonly pageCanEnter = picturesKnown()`. Once the address is
 * known, no request is made, so the user can return to the page without a network.
 */
export function picturesKnown(): () => Promise<boolean> {
  const http = inject(CFHttpService);
  return async () => {
    if (!http.imgSourceUrl) await http.getImgBaseUrl();
    return true;
  };
}
