import { ErrorHandler, NgModule, provideAppInitializer, provideZoneChangeDetection } from '@angular/core';
import { ErrorLogger } from '@api/error-logger';
import { provideHttpChain } from '@api/http/http-chain';
import { provideIonicAngular } from '@ionic/angular';
import { provideTranslateService } from '@ngx-translate/core';
import { provideTranslateHttpLoader } from '@ngx-translate/http-loader';
import { provideNavigation } from './navigation';
import { ServicesModule } from './services/messaging/services.module';
import { startUp } from './start-up';

/** What the whole app has in common. */
@NgModule({
  imports: [ServicesModule],
  providers: [
    provideZoneChangeDetection(),
    // The root component decides what the hardware back key does.
    provideIonicAngular({ mode: 'ios', backButtonText: '', hardwareBackButton: false }),
    provideNavigation(),
    provideHttpChain(),
    provideTranslateService({
      loader: provideTranslateHttpLoader({ prefix: './assets/i18n/', suffix: '.json' }),
      fallbackLang: 'zh-CN',
    }),
    { provide: ErrorHandler, useExisting: ErrorLogger },
    provideAppInitializer(startUp),
  ],
})
export class AppModule {}
