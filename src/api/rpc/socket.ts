/** A duplex text stream. */
export interface TextStream {
  /** Texts written before the stream is open are sent once it is. */
  write(text: string): void;
  end(): void;
}

export interface TextStreamEvents {
  /** Also called, with no text, for a heartbeat. */
  onData(text: string): void;
  /** The stream has closed, whoever closed it. */
  onEnd(): void;
}

/**
 * Opens a socket to a SockJS endpoint; a relative address is taken against the page.
 *
 * Only the WebSocket transport is used. The protocol's own client would bring all the others into the first
 * download, and ask the server about them before every connection.
 */
export function openSocket(address: string, events: TextStreamEvents): TextStream {
  const socket = new WebSocket(sessionAddress(address));
  let waiting: string[] | undefined = [];
  let hasEnded = false;

  function write(text: string): void {
    if (waiting) waiting.push(text);
    else if (!hasEnded) socket.send(JSON.stringify([text]));
  }

  /** Does not wait for the closing handshake, which a dead connection never finishes. */
  function end(): void {
    if (hasEnded) return;
    hasEnded = true;
    socket.close();
    setTimeout(() => events.onEnd());
  }

  // A frame's first letter is its kind: open, an array of messages, close, or a heartbeat.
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

/** Below the endpoint stand a number by which load balancers choose a server, and the session's own name. */
function sessionAddress(endpoint: string): string {
  const url = new URL(endpoint, globalThis.document?.baseURI);
  if (!/^https?:$/.test(url.protocol)) throw new SyntaxError(`No socket can be opened at ${url.href}`);
  const [server, ...session] = crypto.getRandomValues(new Uint32Array(3));
  const name = session.map((part) => part.toString(36)).join('');
  url.pathname = `${url.pathname.replace(/\/$/, '')}/${String(server % 1000).padStart(3, '0')}/${name}/websocket`;
  return url.href.replace('http', 'ws');
}
