import { settings } from '@settings';

/** Constants of this build. An empty address means the server from which the app was loaded. */
export const environment = {
  production: true,
  /** The car service's login server. */
  authServerHost: '',
  /** The car service's place search. */
  placeServer: `${settings.placeServer}/proj/svr-place/`,
  /** The car service's main server. */
  serverHost: '',
};
