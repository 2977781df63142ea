/** The part of `dnode-protocol` that the tests use: an independent implementation of the remote-call protocol. */
declare module 'dnode-protocol' {
  interface Endpoint {
    on(event: 'remote', listener: (root: never) => void): void;
    on(event: 'request', listener: (message: object) => void): void;
    start(): void;
    handle(message: unknown): void;
  }
  export default function protocol(offered: object): Endpoint;
}
