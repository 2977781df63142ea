/*
 * Provides the app's services through a module and starts Ionic's components directly. Angular
 * calls the initializers in the order of the list, so `startScreenKit` has finished before
 * `startUp` begins: it is synchronous, and Angular wouldn't wait for a promise between the two.
 */
import { ErrorHandler, NgModule, provideAppInitializer, provideZoneChangeDetection } from '@angular/core';
import { ErrorLogger } from '@api/error-logger';
import { provideHttpChain } from '@api/http/http-chain';
import { initialize } from '@ionic/core/components';
import { wantsLessMotion } from '@shared/motion';
import { provideNavigation } from './navigation';
import { packageInterceptors } from './packages/interceptors';
import { ServicesModule } from './services/messaging/services.module';
import { startUp } from './start-up';

@NgModule({
  imports: [ServicesModule],
  providers: [
    provideZoneChangeDetection(),
    provideAppInitializer(startScreenKit),
    provideNavigation(),
    provideHttpChain(packageInterceptors),
    { provide: ErrorHandler, useExisting: ErrorLogger },
    provideAppInitializer(startUp),
  ],
})
export class AppModule {}

/** Starts Ionic without its Angular provider, which would also load a router and forms. */
function startScreenKit(): void {
  // Ionic's core stylesheet can hide the body until the components are hydrated. This class keeps
  // the body visible.
  document.documentElement.classList.add('ion-ce');
  // `AppComponent` handles the hardware back key.
  initialize({ mode: 'ios', backButtonText: '', hardwareBackButton: false, animated: !wantsLessMotion() });
}
