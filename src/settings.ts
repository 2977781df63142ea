/**
 * Every address, key and telephone number the app needs, in one place.
 *
 * The values here suit the local server, which answers on the app's own address. For real servers,
 * write theirs; the environments that a user can switch between stand in `config.json`.
 */
export const settings = {
  /** API address without "/API" at its end; used when the configured server does not answer. */
  defaultApi: '.',
  /** Where the newer services answer (login token, orders), for each API address; `production` for all not named. */
  newerServices: {
    production: '.',
    test: { api: '.', address: '.' },
    development: { api: '.', address: '.' },
  },
};
