import { inject } from '@angular/core';
import { CFHttpService } from './http/cf-http.service';

/**
 * The entry test of a page that waits for the folder of its pictures: `readonly pageCanEnter = picturesKnown()`. Once
 * that is known nothing is asked, so the way back to the page stays open without a network.
 */
export function picturesKnown(): () => Promise<boolean> {
  const http = inject(CFHttpService);
  return async () => {
    if (!http.imgSourceUrl) await http.getImgBaseUrl();
    return true;
  };
}
