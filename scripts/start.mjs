// Installs, builds and serves the app together with the local server: everything that a first look needs.
import { createServer } from 'node:net';
import { build, checkNode, fail, install } from './lib.mjs';

checkNode();

const port = Number(process.env.PORT ?? 8100);
if (!Number.isInteger(port) || port < 0 || port > 65535) fail(`PORT is no port number: ${process.env.PORT}`);
await new Promise((resolve) => {
  const probe = createServer();
  probe.once('error', (error) =>
    fail(
      error.code === 'EADDRINUSE'
        ? `Port ${port} is busy: stop what runs there, or choose another with PORT=…`
        : `Port ${port} can't be used: ${error.message}`,
    ),
  );
  probe.listen(port, () => probe.close(resolve));
});

await install();
await build();
const { register } = await import('tsx/esm/api');
register();
await import('../local-server/main.ts');
