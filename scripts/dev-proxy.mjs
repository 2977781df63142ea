import { Agent } from 'node:http';

// scripts/dev.mjs sets PORT to the port of the local server.
const { HOST, PORT } = process.env;

/**
 * Angular's development server has the page, its scripts and the assets. It passes all other requests on to the local
 * server. One of them is for `config.json`, to which the local server adds the setting for the trial pages.
 */
export default {
  '^/(?!$|[?@]|index\\.html|(main|polyfills|styles|chunk-\\w+)\\.)': {
    target: { host: HOST || '127.0.0.1', port: PORT },
    ws: true,
    // Tells the local server who has sent the request, because only this machine may use the server's controls.
    xfwd: true,
    // Without an agent, the answer to an upload that is too large gets lost.
    agent: new Agent({ keepAlive: true }),
  },
};
