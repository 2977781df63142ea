// Runs all checks and tests, also on a fresh machine. The last line is "N passed, N failed".
//
//   npm test                            everything
//   npm test -- hotel pay               only files with one of these words in their path
//   npm test -- hotel --only=lint,e2e   only some steps: lint, types, server, unit, e2e
//   npm test -- hotel --grep=退订       only browser tests with this text in their title
import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { checkNode, checkWeight, fail, prepare, needChromium, tool, tryBuild } from './install-and-build.mjs';

const { positionals: words, values: options } = parseArgs({
  allowPositionals: true,
  options: { only: { type: 'string' }, grep: { type: 'string' } },
});
const isArea = words.length > 0;

checkNode();
await prepare();

const files = ['src', 'local-server', 'e2e', 'bench', 'scripts', 'docs']
  .flatMap((folder) => readdirSync(folder, { recursive: true }).map((path) => join(folder, path)))
  .filter((path) => /\.(ts|mjs|html|scss|json|md)$/.test(path))
  .filter((path) => !isArea || words.some((word) => path.includes(word)));
if (!files.length) fail(`No file has "${words.join('" or "')}" in its path.`);
const testsIn = (folder) => files.filter((path) => path.startsWith(folder) && path.endsWith('.test.ts'));

const reports = `${process.cwd()}/test-results/reports`;
rmSync(reports, { recursive: true, force: true });
mkdirSync(reports, { recursive: true });

const quietly = (name, args, env) => tool(name, args, { quiet: true, env });
let passed = 0;
let failed = 0;

async function step(title, work) {
  const started = Date.now();
  const { code, output } = await work();
  console.log(`${code === 0 ? '✓' : '✗'} ${title} (${Math.round((Date.now() - started) / 1000)} s)`);
  if (code !== 0) console.log(output.trimEnd());
  return code === 0;
}

async function check(title, work) {
  const ok = await step(title, work);
  if (!ok) failed++;
  return ok;
}

/** Runs tests that write a report. `count` reads the numbers of passed and failed tests from it. */
async function suite(title, file, count, work) {
  const ok = await step(title, work);
  // Without a report, the tests didn't start. That counts as a failure below.
  const report = `${reports}/${file}`;
  const result = existsSync(report) ? count(JSON.parse(readFileSync(report, 'utf8'))) : { passed: 0, failed: 0 };
  if (!ok || result.passed === 0) result.failed ||= 1;
  passed += result.passed;
  failed += result.failed;
}

const vitest = (report) => ({ passed: report.numPassedTests, failed: report.numFailedTests });
const playwright = ({ stats }) => ({ passed: stats.expected, failed: stats.unexpected });

async function lint() {
  const code = isArea ? files.filter((path) => /\.(ts|mjs|html)$/.test(path)) : ['.'];
  if (code.length) await check('Lint', () => quietly('eslint', [...code, '--max-warnings=0', '--no-warn-ignored']));
  await check('Format', () => quietly('prettier', ['--check', '--log-level=warn', ...(isArea ? files : ['.'])]));
}

/** Templates aren't checked here: the build checks their types. */
async function types() {
  for (const part of ['test', 'node']) {
    const memory = ['--incremental', '--tsBuildInfoFile', `out-tsc/${part}.tsbuildinfo`];
    await check(`Types (${part})`, () => quietly('tsc', ['-p', `tsconfig.${part}.json`, '--noEmit', ...memory]));
  }
}

async function server() {
  const tests = testsIn('local-server');
  if (!tests.length) return;
  const report = ['--reporter=default', '--reporter=json', `--outputFile.json=${reports}/server.json`];
  const chosen = tests.map((path) => join(process.cwd(), path));
  await suite('Tests of the local server', 'server.json', vitest, () =>
    quietly('vitest', ['run', '--config', 'local-server/vitest.config.ts', ...report, ...chosen]),
  );
}

async function unit() {
  const tests = testsIn('src');
  if (!tests.length) return;
  const args = ['test', '--no-watch', '--no-progress', '--configuration=report'];
  if (!isArea) return suite('Unit tests', 'unit.json', vitest, () => quietly('ng', args));
  // Compiles only the files that these tests import. Global types may then be missing, so only the step `types` checks
  // types.
  const narrow = 'test-results/tsconfig.area.json';
  const roots = [...tests, 'src/test-setup.ts', 'src/start/index.ts'].map((path) => `../${path}`);
  writeFileSync(narrow, JSON.stringify({ extends: '../tsconfig.test.json', include: roots }));
  const chosen = [`--ts-config=${narrow}`, ...tests.map((path) => `--include=${path}`)];
  await suite('Unit tests', 'unit.json', vitest, () =>
    quietly('ng', [...args, ...chosen], { NG_BUILD_TYPE_CHECK: '0' }),
  );
}

let built;
const build = () => (built ??= buildAndWeigh());
async function buildAndWeigh() {
  const ok = await check('Build', tryBuild);
  if (ok) await check('Weight of the first download', checkWeight);
  return ok;
}

async function e2e() {
  if (!(await build())) return;
  const tests = testsIn('e2e');
  if (!tests.length) return;
  await needChromium();
  const chosen = [...(isArea ? tests : []), ...(options.grep ? [`--grep=${options.grep}`] : [])];
  await suite('Browser tests', 'e2e.json', playwright, () =>
    quietly('playwright', ['test', '--config=e2e/playwright.config.ts', '--reporter=dot,json', ...chosen], {
      PLAYWRIGHT_JSON_OUTPUT_NAME: `${reports}/e2e.json`,
    }),
  );
}

const steps = { lint, types, server, unit, e2e };
const wanted = options.only?.split(',') ?? Object.keys(steps);
const unknown = wanted.find((name) => !(name in steps));
if (unknown) fail(`There is no step "${unknown}"; there are ${Object.keys(steps).join(', ')}.`);
const inTurn = async (...names) => {
  for (const name of names.filter((each) => wanted.includes(each))) await steps[name]();
};

if (isArea) {
  await Promise.all([inTurn('types', 'lint', 'server', 'unit'), inTurn('e2e')]);
} else {
  if (wanted.includes('e2e')) void build();
  await Promise.all([inTurn('lint'), inTurn('unit'), inTurn('types', 'server')]);
  // Browser tests depend on time, so nothing else runs beside them.
  await inTurn('e2e');
}

console.log(`\n${passed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
