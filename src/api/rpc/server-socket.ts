import { Endpoint } from './endpoint';
import { type ServerRoot } from './server-root';
import { type openTextStream, type TextStream } from './socket';
import { disconnectedError } from './timeouts';

interface SocketEvents {
  onSent(): void;
  /** Called for each text from the server, before the socket handles the text. */
  onReceived(): void;
  /** Called once when the socket has ended for any reason, before the open requests fail. */
  onEnd(): void;
}

/** A WebSocket to the server that carries remote calls. */
export class ServerSocket extends Endpoint {
  readonly openedAt = Date.now();
  /** The server's first message: the functions that it offers. */
  readonly greeting: Promise<ServerRoot>;

  /** Throws an error if the address is invalid. */
  constructor(openStream: typeof openTextStream, address: string, events: SocketEvents) {
    let noteGreeting!: (root: ServerRoot) => void;
    const greeting = new Promise<ServerRoot>((resolve) => (noteGreeting = resolve));
    super({
      send: (text) => {
        stream.write(text);
        events.onSent();
      },
      onRemote: (root) => noteGreeting(root as ServerRoot),
      onEnd: () => {
        stream.end();
        console.error('API channel ended');
        events.onEnd();
      },
      onFault: (error) => console.error('API protocol error:', error),
      endedError: disconnectedError,
    });
    this.greeting = greeting;
    const onData = (text: string) => {
      events.onReceived();
      this.receive(text);
    };
    const stream: TextStream = openStream(address, { onData, onEnd: () => this.end() });
    this.start();
  }
}
