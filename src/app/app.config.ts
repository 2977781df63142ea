import { type ApplicationConfig, provideZoneChangeDetection } from '@angular/core';
import { provideIonicAngular } from '@ionic/angular';
import { provideNavigation } from './navigation';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZoneChangeDetection(),
    // The root component decides what the hardware back key does.
    provideIonicAngular({ mode: 'ios', backButtonText: '', hardwareBackButton: false }),
    provideNavigation(),
  ],
};
