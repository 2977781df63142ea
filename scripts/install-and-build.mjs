import { spawn, spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, readdirSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { fileURLToPath } from 'node:url';
import { findChromium } from './chromium.mjs';
import { budget, describeExcess, fetchTogether, filesUpToLogin, noteSizes, weigh } from './first-download.mjs';
import { describeForPhones } from './hot-update.mjs';
import { writeIcons } from './icons.mjs';

export const root = dirname(dirname(fileURLToPath(import.meta.url)));
process.chdir(root);

/** Describes the build in dist/: a hash of its sources, and the sizes of its first download. */
const record = join(root, 'node_modules', '.cache', 'chengfan', 'build.json');

export function fail(sentence) {
  console.error(sentence);
  process.exit(1);
}

export function checkNode() {
  const [major, minor] = process.versions.node.split('.').map(Number);
  if (major < 20 || (major === 20 && minor < 19)) {
    fail(`This app needs Node.js 20.19 or newer; this is ${process.versions.node}.`);
  }
}

/** Runs a command. With `quiet`, the command's output is returned and not shown. */
export function run(command, args, { quiet = false, env = {} } = {}) {
  return new Promise((resolve) => {
    const child = spawn(command, args, {
      env: { ...process.env, ...env },
      stdio: quiet ? ['ignore', 'pipe', 'pipe'] : ['ignore', 'inherit', 'inherit'],
    });
    let output = '';
    child.stdout?.on('data', (data) => (output += data));
    child.stderr?.on('data', (data) => (output += data));
    child.on('error', (error) => resolve({ code: 127, output: error.message }));
    child.on('close', (code) => resolve({ code: code ?? 1, output }));
  });
}

export const tool = (name, args, options) => run(join(root, 'node_modules', '.bin', name), args, options);

/** Creates what the repository doesn't contain: the packages and the icons' stylesheet. */
export async function prepare() {
  await install();
  writeIcons();
}

async function install() {
  if (isInstalled()) return;
  console.log('Installing packages …');
  const { code, output } = await run('npm', ['ci', '--no-audit', '--no-fund'], { quiet: true });
  if (code !== 0) {
    const reason =
      output.match(/^npm error (?!code |errno |syscall |A complete log)(.+)$/m)?.[1] ?? `exit code ${code}`;
    fail(`The packages could not be installed (${reason}). Run "npm ci" to see more.`);
  }
}

/**
 * npm writes `.package-lock.json` at the end of an installation, so it lists the installed packages. Optional packages
 * for other systems aren't in it.
 */
function isInstalled() {
  const packagesIn = (file) => JSON.parse(read(file) ?? '{}').packages ?? {};
  const installed = packagesIn('node_modules/.package-lock.json');
  return Object.entries(packagesIn('package-lock.json')).every(
    ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
  );
}

/** Builds a project of angular.json for production. */
export function compile(project, ...options) {
  // Without this variable, the build has hundreds of small files, which a phone loads one after another.
  const env = { NG_BUILD_OPTIMIZE_CHUNKS: '1' };
  return tool('ng', ['build', project, '--progress=false', ...options], { quiet: true, env });
}

/** Builds the app for production, unless dist/ is up to date. */
export async function tryBuild() {
  const sources = fingerprint([
    'src',
    '.browserslistrc',
    'angular.json',
    'tsconfig.json',
    'tsconfig.app.json',
    'package-lock.json',
  ]);
  if (lastBuild().sources === sources && existsSync('dist/index.html')) return { code: 0, output: '' };
  rmSync(record, { force: true });
  console.log('Building the app …');
  const { code, output } = await compile('app', '--stats-json');
  if (code !== 0) return { code, output: `${output.trim()}\nThe app could not be built: see the lines above.` };
  const { files, sizes } = filesUpToLogin('dist');
  fetchTogether('dist', files);
  const weight = weigh('dist', files);
  console.log(`The first download weighs ${weight} of ${budget} kB.`);
  await describeForPhones('dist');
  mkdirSync(dirname(record), { recursive: true });
  writeFileSync(record, JSON.stringify({ sources, weight, sizes }));
  return { code: 0, output: '' };
}

function lastBuild() {
  try {
    return JSON.parse(readFileSync(record, 'utf8'));
  } catch {
    return {};
  }
}

/** Checks whether the first download of the last build is too large. */
export async function checkWeight() {
  const output = describeExcess(lastBuild());
  return { code: output ? 1 : 0, output };
}

/** Like `tryBuild`, but ends the script if the build fails, and warns if a first visit would load too much. */
export async function build() {
  const { code, output } = await tryBuild();
  if (code !== 0) fail(output);
  const weight = await checkWeight();
  if (weight.code !== 0) console.warn(`Warning: ${weight.output}`);
}

/** Stores the file sizes of the last build, with which later builds are compared. */
export const noteWeight = () => noteSizes(lastBuild());

/** Finds Chromium or installs it: with apt for root, otherwise with Playwright. */
export async function needChromium() {
  const found = findChromium();
  if (found) return found;
  console.log('Installing Chromium …');
  const isRoot = process.getuid?.() === 0;
  if (isRoot && spawnSync('apt-get', ['--version']).status === 0) {
    const env = { DEBIAN_FRONTEND: 'noninteractive' };
    await run('apt-get', ['update'], { quiet: true, env });
    for (const browser of ['chromium-headless-shell', 'chromium']) {
      const packages = ['install', '-y', '--no-install-recommends', browser, 'fonts-noto-cjk'];
      if ((await run('apt-get', packages, { quiet: true, env })).code === 0) break;
    }
  } else {
    await tool('playwright', ['install', 'chromium'], { quiet: true });
  }
  return (
    findChromium() ?? fail('No Chromium could be found or installed: install one and name its path in CHROMIUM_PATH.')
  );
}

function fingerprint(paths) {
  const hash = createHash('sha256');
  const add = (path) => {
    if (statSync(path).isDirectory()) {
      for (const name of readdirSync(path).sort()) add(join(path, name));
    } else {
      hash.update(path).update('\0').update(readFileSync(path));
    }
  };
  paths.forEach(add);
  return hash.digest('hex');
}

const read = (path) => (existsSync(path) ? readFileSync(path, 'utf8') : undefined);
