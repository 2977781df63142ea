/*
 * Starts the local server with settings from environment variables and prints its address and the
 * sample logins. If the start fails, it prints the reason and ends with exit code 1.
 */
import { sampleLogins } from './samples/people';
import { startServer } from './server';

const port = Number(process.env['PORT'] ?? 8100);
const { HOST: host, DIST: dist, WORKSHOP: workshop, LOGINS: logins, APP_ADDRESS: address } = process.env;
// Without this listener, a signal would end the process before its `exit` handlers have stored the logins.
for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit());
try {
  const { url } = await startServer({ port, host, dist, workshop: workshop === '1', logins });
  console.log(`澄帆商旅 is ready at ${address ?? url}\n`);
  // Printed only if `HOST` is set, because the server may then be reachable from other devices.
  if (host) console.log(`It listens on ${host}: whoever reaches that address can sign in as the people below.\n`);
  console.log('Sample logins (password abc123, SMS code 123456):');
  for (const { mobile, name, who } of sampleLogins) console.log(`  ${mobile}  ${name}，${who}`);
} catch (error) {
  // A port in use gets a message of its own, as the user can solve that alone.
  const busy = (error as NodeJS.ErrnoException).code === 'EADDRINUSE';
  console.error(
    busy
      ? `Port ${port} is in use. Stop the program that uses it, or choose another port: PORT=8200 npm start`
      : `The server could not start: ${(error as Error).message}`,
  );
  process.exit(1);
}
