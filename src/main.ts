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
// This script connects the app with the phone's functions, so it must run before the first page. Web servers don't have
// this script. Loading it in parallel with the app's code would delay the login page by 10% on a slow phone.
void loadScript('cordova.js')
  .catch(() => {})
  .then(() => bootstrapApplication(AppComponent, { providers: [importProvidersFrom(AppModule)] }));
