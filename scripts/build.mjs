// Builds the app for production into dist/. With `--note-sizes`, a later warning about the weight of the first download
// names the files that grew since this build.
import { build, checkNode, noteWeight, prepare } from './install-and-build.mjs';

checkNode();
await prepare();
await build();
if (process.argv.includes('--note-sizes')) noteWeight();
