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

/**
 * Starts Ionic. Its own provider for Angular would also load a router and forms, which the app doesn't use.
 */
function startScreenKit(): void {
  document.documentElement.classList.add('ion-ce');
  // Ionic must ignore the hardware back key, because `AppComponent` handles it.
  initialize({ mode: 'ios', backButtonText: '', hardwareBackButton: false, animated: !wantsLessMotion() });
}
