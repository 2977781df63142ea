// Builds the app for production into dist/.
import { build, checkNode, prepare } from './lib.mjs';

checkNode();
await prepare();
await build();
