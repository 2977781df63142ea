// Changed templates and styles appear in the open page. After other changes to the app, the page reloads by itself. A
// change to the local server restarts it, and users stay logged in. Until it has started, Angular's development server
// reports proxy errors. The trial pages are under "#/workshop".
import { spawn } from 'node:child_process';
import { watch } from 'node:fs';
import { setTimeout as wait } from 'node:timers/promises';
import { writeIcons } from './icons.mjs';
import { checkNode, prepare } from './install-and-build.mjs';
import { appPort, checkPort } from './port.mjs';

checkNode();
// Angular's development server has the app's port. The local server has the next one.
const serverPort = appPort + 1;
await checkPort();
await checkPort(serverPort);
await prepare();

watch('src/ui/theme/icons', () => {
  try {
    writeIcons();
  } catch (error) {
    console.error(error.message);
  }
});

const host = process.env.HOST || 'localhost';
const env = {
  ...process.env,
  PORT: serverPort,
  APP_ADDRESS: `http://localhost:${appPort}/`,
  DIST: 'src',
  WORKSHOP: '1',
  LOGINS: 'node_modules/.logins.json',
};
const children = [];
function start(name, args) {
  const child = spawn(`node_modules/.bin/${name}`, args, { stdio: ['ignore', 'inherit', 'inherit'], env });
  child.on('exit', stop);
  children.push(child);
}
function stop() {
  for (const child of children) child.kill();
  // Both ports are free again only when both have ended.
  if (children.every(({ exitCode, signalCode }) => exitCode !== null || signalCode)) process.exit();
}
process.on('SIGINT', stop);
process.on('SIGTERM', stop);

start('ng', ['serve', '--host', host, '--port', appPort, '--proxy-config', 'scripts/dev-proxy.mjs']);
// Wait for the first build, because the local server's first message says that the app is ready.
while (!(await fetch(`http://${host}:${appPort}`).catch(() => undefined))?.ok) await wait(200);
start('tsx', ['watch', '--clear-screen=false', '--include=local-server/**/*.ts', 'local-server/main.ts']);
