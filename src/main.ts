import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '@app/app.component';
import { appConfig } from '@app/app.config';
import { loadScript } from '@shared/load-script';

// The phone shell's own script comes after the app's code and before the first page. Web hosts have none.
void loadScript('cordova.js')
  .catch(() => {})
  .then(() => bootstrapApplication(AppComponent, appConfig));
