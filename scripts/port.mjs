/*
 * Finds out whether a port is free by listening on it for a moment, before a script starts its
 * servers.
 */
import { createServer } from 'node:net';
import { fail } from './install-and-build.mjs';

export const appPort = Number(process.env.PORT ?? 8100);

/** Ends the script if the port is invalid or in use. */
export async function checkPort(port = appPort) {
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
    // Resolves only after the probe has closed, so the port is free again for the real server.
    probe.listen(port, process.env.HOST || '127.0.0.1', () => probe.close(resolve));
  });
}
