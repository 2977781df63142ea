import { page } from '@app/navigation';
import type { Environment } from './switch-config/environment';
import type { EnvironmentChoice } from './switch-config/switch-config-select.page';

export const splashPage = page('SplashPage', () => import('./splash/splash.page').then((m) => m.SplashPage));
export const networkPage = page('NetworkPage', () => import('./no-network/network.page').then((m) => m.NetworkPage));
export const switchConfigPage = page('SwitchConfigPage', () =>
  import('./switch-config/switch-config.page').then((m) => m.SwitchConfigPage),
);
export const switchConfigSelectPage = page<EnvironmentChoice, Environment>('SwitchConfigSelectPage', () =>
  import('./switch-config/switch-config-select.page').then((m) => m.SwitchConfigSelectPage),
);
