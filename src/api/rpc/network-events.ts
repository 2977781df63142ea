/** Whether the user is in another app or browser tab, or the phone sleeps. */
export const isInBackground = () => !!globalThis.document?.hidden;

/** Calls the listener when the network may have changed, or when the user leaves the app or comes back. */
export function onNetworkChange(listener: (event: Event) => void): void {
  const { document, navigator } = globalThis as {
    document?: EventTarget;
    navigator?: { connection?: EventTarget & { type?: string } };
  };
  for (const name of ['offline', 'online']) globalThis.addEventListener?.(name, listener);
  // The phone shell sends its events to the document.
  for (const name of ['visibilitychange', 'resume', 'offline', 'online']) document?.addEventListener(name, listener);
  const connection = navigator?.connection;
  let type = connection?.type;
  connection?.addEventListener?.('change', (event) => {
    // This event may also mean a new estimate of the speed on the same network.
    if (connection.type === type) return;
    type = connection.type;
    listener(event);
  });
}
