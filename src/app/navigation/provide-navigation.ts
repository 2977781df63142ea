/*
 * Makes `Navigation` and `Overlays` resolve to the same instances as `AppNavigation` and
 * `AppOverlays`, because `useExisting` creates no second object with separate state, and puts
 * `PageEvents` in place of Angular's own `EventManager`.
 */
import { type EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { EventManager } from '@angular/platform-browser';
import { AppNavigation } from './app-navigation';
import { AppOverlays } from './app-overlays';
import { Navigation } from './navigation';
import { Overlays } from './overlays';
import { PageEvents } from './page-events';

export function provideNavigation(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: Navigation, useExisting: AppNavigation },
    { provide: Overlays, useExisting: AppOverlays },
    { provide: EventManager, useClass: PageEvents },
  ]);
}
