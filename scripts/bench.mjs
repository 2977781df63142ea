// Prints the app's sizes and speeds beside those of a bare reference.
import { build, checkNode, fail, install, needChromium, run, tool } from './lib.mjs';

checkNode();
await install();
const chromium = await needChromium();
await build();
const { code, output } = await tool('ng', ['build', 'reference', '--progress=false'], { quiet: true });
if (code !== 0) fail(`The reference could not be built:\n${output}`);
const bench = await run(process.execPath, ['--import', 'tsx', 'bench/run.ts'], { env: { CHROMIUM_PATH: chromium } });
process.exit(bench.code);
