export interface TextStream {
  /** Texts written before the stream is open are sent later. */
  write(text: string): void;
  end(): void;
}

export interface TextStreamEvents {
  /** Called with each text, and with an empty text for a heartbeat. */
  onData(text: string): void;
  /** Called when either side has closed the stream. */
  onEnd(): void;
}

/**
 * Opens a WebSocket to a SockJS endpoint. A relative address refers to the page.
 *
 * The app doesn't use the SockJS client library, which would add other transports to the first download, and send an
 * HTTP request before each connection.
 */
export function openTextStream(address: string, events: TextStreamEvents): TextStream {
  const socket = new WebSocket(sessionAddress(address));
  let waiting: string[] | undefined = [];
  let hasEnded = false;

  function write(text: string): void {
    if (waiting) waiting.push(text);
    else if (!hasEnded) socket.send(JSON.stringify([text]));
  }

  /** Doesn't wait for the closing handshake, which never ends on a broken connection. */
  function end(): void {
    if (hasEnded) return;
    hasEnded = true;
    socket.close();
    setTimeout(() => events.onEnd());
  }

  // The first letter of a frame is its type: open, array of messages, close or heartbeat.
  socket.addEventListener('message', ({ data: frame }: MessageEvent<string>) => {
    if (frame[0] === 'o') {
      const texts = waiting ?? [];
      waiting = undefined;
      texts.forEach(write);
    } else if (frame[0] === 'a') {
      for (const text of JSON.parse(frame.slice(1)) as string[]) if (!hasEnded) events.onData(text);
    } else if (frame[0] === 'c') {
      end();
    } else if (!hasEnded) {
      events.onData('');
    }
  });
  socket.addEventListener('close', end);
  socket.addEventListener('error', end);
  return { write, end };
}

/** SockJS expects a number for load balancers and a random session name in the path. */
function sessionAddress(endpoint: string): string {
  const url = new URL(endpoint, globalThis.document?.baseURI);
  if (!/^https?:$/.test(url.protocol)) throw new SyntaxError(`No socket can be opened at ${url.href}`);
  const [server, ...session] = crypto.getRandomValues(new Uint32Array(3));
  const name = session.map((part) => part.toString(36)).join('');
  url.pathname = `${url.pathname.replace(/\/$/, '')}/${String(server % 1000).padStart(3, '0')}/${name}/websocket`;
  return url.href.replace('http', 'ws');
}
