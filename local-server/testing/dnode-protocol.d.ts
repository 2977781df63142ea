/** The part of this package that the tests use. The package implements the remote-call protocol independently. */
declare module 'dnode-protocol' {
  interface Endpoint {
    on(event: 'remote', listener: (root: never) => void): void;
    on(event: 'request', listener: (message: object) => void): void;
    start(): void;
    handle(message: unknown): void;
  }
  export default function protocol(offered: object): Endpoint;
}
