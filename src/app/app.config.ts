/*
 * Lists the providers for an app that starts from a configuration object and not from a module.
 * Angular calls `startUp` before it creates the root component, and waits if it returns a promise.
 * `useExisting` makes Angular's `ErrorHandler` the same `ErrorLogger` instance that other code
 * injects.
 */
import {
  type ApplicationConfig,
  ErrorHandler,
  importProvidersFrom,
  provideAppInitializer,
  provideZoneChangeDetection,
} from '@angular/core';
import { ErrorLogger } from '@api/error-logger';
import { provideHttpChain } from '@api/http/http-chain';
import { provideIonicAngular } from '@ionic/angular';
import { provideNavigation } from './navigation';
import { ServicesModule } from './services/messaging/services.module';
import { startUp } from './start-up';

export const appConfig: ApplicationConfig = {
  providers: [
    provideZoneChangeDetection(),
    // The root component decides what the hardware back key does.
    provideIonicAngular({ mode: 'ios', backButtonText: '', hardwareBackButton: false }),
    provideNavigation(),
    provideHttpChain(),
    { provide: ErrorHandler, useExisting: ErrorLogger },
    provideAppInitializer(startUp),
    importProvidersFrom(ServicesModule),
  ],
};
