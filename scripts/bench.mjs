// Compares the app's sizes and speeds with those of a bare reference page. Fails if one is over its budget.
import { build, checkNode, compile, fail, prepare, needChromium, run } from './install-and-build.mjs';

checkNode();
await prepare();
await needChromium();
await build();
const { code, output } = await compile('reference');
if (code !== 0) fail(`The reference could not be built:\n${output}`);
const bench = await run(process.execPath, ['--import', 'tsx', 'bench/run.ts']);
process.exit(bench.code);
