// Builds the app for production into dist/.
import { build, checkNode, install } from './lib.mjs';

checkNode();
await install();
await build();
