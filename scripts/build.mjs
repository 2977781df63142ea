// Builds the app for production into dist/.
import { build, checkNode, prepare } from './install-and-build.mjs';

checkNode();
await prepare();
await build();
