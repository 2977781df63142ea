import SockJS from 'sockjs-client';

/** A duplex text stream. */
export interface TextStream {
  /** Texts written before the stream is open are sent once it is. */
  write(text: string): void;
  end(): void;
}

export interface TextStreamEvents {
  onData(text: string): void;
  /** The stream has closed, whoever closed it. */
  onEnd(): void;
}

/** Opens a socket to a SockJS endpoint; a relative address is taken against the page. */
export function openSocket(address: string, events: TextStreamEvents): TextStream {
  const url = new URL(address, globalThis.document?.baseURI).href;
  const socket = new SockJS(url, null, { transports: ['websocket'] });
  const waiting: string[] = [];
  socket.onopen = () => waiting.splice(0).forEach((text) => socket.send(text));
  socket.onmessage = ({ data }) => events.onData(data);
  socket.onclose = () => events.onEnd();
  return {
    write: (text) => {
      if (socket.readyState === SockJS.CONNECTING) waiting.push(text);
      else socket.send(text);
    },
    end: () => socket.close(),
  };
}
