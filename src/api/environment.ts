import { settings } from '@settings';

/** Constants of this build. An empty address is relative to the app. */
export const environment = {
  production: true,
  /** The car service's login server. */
  authServerHost: '',
  /** The car service's place search. */
  placeServer: `${settings.placeServer}/proj/svr-place/`,
  /** The car service's main server. */
  serverHost: '',
};
