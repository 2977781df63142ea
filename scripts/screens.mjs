// Takes the README's picture, docs/screens.png, from the running app.
import { build, checkNode, needChromium, prepare } from './install-and-build.mjs';

checkNode();
await prepare();
await needChromium();
await build();
const { register } = await import('tsx/esm/api');
register();
await import('./take-screens.ts');
