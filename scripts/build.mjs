// Builds the app for production into dist/. With `--note-sizes`, later warnings about a heavy first download name the
// files that have grown since this build.
import { build, checkNode, noteWeight, prepare } from './install-and-build.mjs';

checkNode();
await prepare();
await build();
if (process.argv.includes('--note-sizes')) noteWeight();
