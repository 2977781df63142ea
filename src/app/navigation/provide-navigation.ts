import { type EnvironmentProviders, makeEnvironmentProviders } from '@angular/core';
import { AppNavigation } from './app-navigation';
import { AppOverlays } from './app-overlays';
import { Navigation } from './navigation';
import { Overlays } from './overlays';

export function provideNavigation(): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: Navigation, useExisting: AppNavigation },
    { provide: Overlays, useExisting: AppOverlays },
  ]);
}
