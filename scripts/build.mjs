// Builds the app for production into dist/. `--note-sizes` stores the file sizes with which later builds are compared.
import { build, checkNode, noteWeight, prepare } from './install-and-build.mjs';

checkNode();
await prepare();
await build();
if (process.argv.includes('--note-sizes')) noteWeight();
