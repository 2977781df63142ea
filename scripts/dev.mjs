// For working on the app: builds again after every change and restarts the local server after its own.
// Reload the page to see a change. The trial pages under "#/workshop" are open.
import { spawn } from 'node:child_process';
import { watch } from 'node:fs';
import { writeIcons } from './icons.mjs';
import { checkNode, prepare } from './lib.mjs';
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

const children = [
  ['ng', ['build', '--watch', '--configuration', 'development', '--output-path', 'dist-dev']],
  ['tsx', ['watch', '--clear-screen=false', 'local-server/main.ts']],
].map(([name, args]) =>
  spawn(`node_modules/.bin/${name}`, args, {
    stdio: ['ignore', 'inherit', 'inherit'],
    env: { ...process.env, DIST: 'dist-dev/browser', WORKSHOP: '1' },
  }),
);
const stop = () => children.forEach((child) => child.kill());
process.on('SIGINT', stop);
process.on('SIGTERM', stop);
children.forEach((child) => child.on('exit', stop));
