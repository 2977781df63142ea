// After a change, rebuilds the app or restarts the local server. Users stay logged in. Reload the page to see the
// change. The trial pages are under "#/workshop".
import { spawn } from 'node:child_process';
import { existsSync, rmSync, watch } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { writeIcons } from './icons.mjs';
import { checkNode, prepare } from './install-and-build.mjs';
import { checkPort } from './port.mjs';

checkNode();
await checkPort();
await prepare();

watch('src/ui/theme/icons', () => {
  try {
    writeIcons();
  } catch (error) {
    console.error(error.message);
  }
});

const env = {
  ...process.env,
  DIST: 'dist-dev/browser',
  WORKSHOP: '1',
  LOGINS: 'node_modules/.cache/chengfan/logins.json',
};
const children = [];
function start(name, args) {
  const child = spawn(`node_modules/.bin/${name}`, args, { stdio: ['ignore', 'inherit', 'inherit'], env });
  child.on('exit', stop);
  children.push(child);
}
function stop() {
  for (const child of children) child.kill();
  process.exit();
}
process.on('SIGINT', stop);
process.on('SIGTERM', stop);

const page = `${env.DIST}/index.html`;
rmSync(page, { force: true });
start('ng', ['build', '--watch', '--configuration', 'development', '--output-path', 'dist-dev']);
// Wait for the first build, because the server's first message says that the app is ready.
while (!existsSync(page)) await wait(200);
start('tsx', ['watch', '--clear-screen=false', '--include=local-server/**/*.ts', 'local-server/main.ts']);
