import { importProvidersFrom } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { lookForServers } from '@api/api-init.service';
import { AppComponent } from '@app/app.component';
import { AppModule } from '@app/app.module';
import { keepDoubleTapsTogether } from '@app/navigation';
import { fetchFirstPage } from '@app/frames/first-page';
import { loadScript } from '@shared/load-script';

lookForServers();
fetchFirstPage();
keepDoubleTapsTogether();
// The phone shell's own script comes after the app's code and before the first page. Web hosts have none. To start
// beside it would take longer: by a tenth of the time to the login page on a slow phone.
void loadScript('cordova.js')
  .catch(() => {})
  .then(() => bootstrapApplication(AppComponent, { providers: [importProvidersFrom(AppModule)] }));
