import { ErrorHandler, NgModule, provideAppInitializer, provideZoneChangeDetection } from '@angular/core';
import { ErrorLogger } from '@api/error-logger';
import { provideHttpChain } from '@api/http/http-chain';
import { initialize } from '@ionic/core/components';
import { wantsLessMotion } from '@shared/motion';
import { provideNavigation } from './navigation';
import { packageInterceptors } from './packages/interceptors';
import { ServicesModule } from './services/messaging/services.module';
import { startUp } from './start-up';

/** What the whole app has in common. */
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

/** The kit's own set-up for Angular would bring its router and forms along, which have no use here. */
function startScreenKit(): void {
  document.documentElement.classList.add('ion-ce');
  // The root component decides what the hardware back key does.
  initialize({ mode: 'ios', backButtonText: '', hardwareBackButton: false, animated: !wantsLessMotion() });
}
