// Nothing in the app uses this yet.
import { Injectable, inject } from '@angular/core';
import { shell } from './globals';
import { PhoneShell } from './phone-shell';

const button = (name: string, event: string) => ({
  wwwImage: `images/${name}.png`,
  wwwImagePressed: `images/${name}.png`,
  wwwImageDensity: 2,
  align: 'left',
  event,
});

const look = {
  toolbar: { height: 44 },
  title: { staticText: '澄帆商旅' },
  backButton: button('back', 'backPressed'),
  closeButton: button('close', 'closePressed'),
  backButtonCanClose: true,
};

/** Opens an address outside the app: on a phone in an in-app browser, elsewhere in place of the app. */
@Injectable({ providedIn: 'root' })
export class InAppBrowserService {
  private readonly onPhone = inject(PhoneShell).present;

  /** On a phone, `script` runs in every page that the in-app browser loads. Elsewhere, `script` is ignored. */
  open(url: string, script?: string): void {
    if (!this.onPhone) {
      window.open(url, '_self');
      return;
    }
    const browser = shell.cordova?.ThemeableBrowser?.open(url, '_blank', look);
    if (script) browser?.addEventListener('loadstop', () => browser.executeScript({ code: script }));
  }
}
