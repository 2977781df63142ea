// Does all that proves the app on a fresh machine, and closes with one line "N passed, N failed".
import { mkdirSync, readFileSync, rmSync } from 'node:fs';
import { build, checkNode, install, needChromium, run, tool } from './lib.mjs';

checkNode();
await install();
const chromium = await needChromium();

const reports = `${process.cwd()}/test-results/reports`;
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

const quiet = { quiet: true };
let passed = 0;
let failed = 0;

/** Runs one step. Its output is shown as a whole, and only when it fails. */
async function step(title, work) {
  const started = Date.now();
  const { code, output } = await work();
  console.log(`${code === 0 ? '✓' : '✗'} ${title} (${Math.round((Date.now() - started) / 1000)} s)`);
  if (code !== 0) console.log(output.trimEnd());
  return code === 0;
}

async function check(title, work) {
  if (!(await step(title, work))) failed++;
}

/** A step that runs tests and writes a report, from which `count` reads the numbers. */
async function suite(title, file, count, work) {
  const ok = await step(title, work);
  let result = { passed: 0, failed: 0 };
  try {
    result = count(JSON.parse(readFileSync(`${reports}/${file}`, 'utf8')));
  } catch {
    // Without a report the runner did not get that far, which counts as a failure below.
  }
  if (!ok || result.passed === 0) result.failed ||= 1;
  passed += result.passed;
  failed += result.failed;
}

const vitest = (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests });
const playwright = ({ stats }) => ({ passed: stats.expected, failed: stats.unexpected });

await Promise.all([
  check('Lint', () => run('npm', ['run', '-s', 'lint'], quiet)),
  check('Types', () => run('npm', ['run', '-s', 'types'], quiet)),
]);
await suite('Tests of the local server', 'server.json', vitest, () => {
  const report = ['--reporter=default', '--reporter=json', `--outputFile.json=${reports}/server.json`];
  return tool('vitest', ['run', '--config', 'local-server/vitest.config.ts', ...report], quiet);
});
await suite('Unit tests', 'unit.json', vitest, () =>
  tool('ng', ['test', '--no-watch', '--no-progress', '--configuration', 'report'], quiet),
);
await build();
await suite('Browser tests', 'e2e.json', playwright, () =>
  tool('playwright', ['test', '--config', 'e2e/playwright.config.ts', '--reporter=list,json'], {
    quiet: true,
    env: { CHROMIUM_PATH: chromium, PLAYWRIGHT_JSON_OUTPUT_NAME: `${reports}/e2e.json` },
  }),
);

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
