import { importProvidersFrom } from '@angular/core';
import { bootstrapApplication } from '@angular/platform-browser';
import { AppComponent } from '@app/app.component';
import { AppModule } from '@app/app.module';
import { fetchFirstPage } from '@app/frames/first-page';
import { loadScript } from '@shared/load-script';

fetchFirstPage();
// The phone shell's own script comes after the app's code and before the first page. Web hosts have none.
void loadScript('cordova.js')
  .catch(() => {})
  .then(() => bootstrapApplication(AppComponent, { providers: [importProvidersFrom(AppModule)] }));
