// Installs, builds and serves the app together with the local server.
import { build, checkNode, prepare } from './install-and-build.mjs';
import { checkPort } from './port.mjs';

checkNode();
await checkPort();
await prepare();
await build();
const { register } = await import('tsx/esm/api');
register();
await import('../local-server/main.ts');
