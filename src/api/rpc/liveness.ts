/// <reference types="zone.js" />
import { closeAfter, competeAfter, probeAfter } from './timeouts';

/** The connection to check. */
interface Connection {
  hasOpenRequests(): boolean;
  /** Sends a request that the server answers at once. */
  sendProbe(): void;
  /** Opens a second socket. It replaces this connection if the server answers there first. */
  compete(): void;
  close(): void;
}

/** Milliseconds that a probe may take when the connection may have been lost just now. */
const quickProbe = 3000;
/** Milliseconds in which the server sends two heartbeats, one every 25 seconds. */
const twoHeartbeats = 55_000;

/**
 * Finds out whether a connection that looks open still works. After a sleep of the phone or a change of networks,
 * nothing arrives any more, but the browser reports no error. On a slow network, a connection that works looks the
 * same. So the app opens a competing socket. The connection is closed if the server answers on that socket first, or
 * if nothing arrives on either socket within `closeAfter`.
 */
export class Liveness {
  #receivedAt = Date.now();
  /** Milliseconds without data while a request is open. Time in which the phone sleeps doesn't count. */
  #silence = 0;
  #clock?: ReturnType<typeof setInterval>;
  /** Set while a probe is open. Resolves when data arrives or the connection ends. */
  #probing?: Promise<void>;
  #endProbe = () => {};

  constructor(private readonly connection: Connection) {}

  /** Whether a request that is sent now may get lost without an error. */
  get isInDoubt(): boolean {
    return !!this.#probing || Date.now() - this.#receivedAt > twoHeartbeats;
  }

  noteReceived(): void {
    this.#receivedAt = Date.now();
    this.#silence = 0;
    // The connection works. If the clock went on, the app would send another probe every 5 s during a slow request.
    // `noteSent()` starts the clock again.
    if (this.#probing) this.stop();
  }

  noteSent(): void {
    if (this.#clock) return;
    this.#silence = 0;
    this.#clock = Zone.root.run(() => setInterval(() => this.#tick(), 1000));
  }

  /** Sends a probe. Resolves when the connection has proved to work, or has ended. */
  probe(timeout = quickProbe): Promise<void> {
    if (!this.#probing) {
      this.#probing = new Promise((resolve) => (this.#endProbe = resolve));
      // This calls `noteSent()`, which starts the clock and sets `#silence` to 0.
      this.connection.sendProbe();
    }
    // If nothing arrives, `#silence` now reaches `competeAfter` within `timeout`. Then `#tick()` calls `compete()`.
    this.#silence = Math.max(this.#silence, competeAfter - timeout);
    return this.#probing;
  }

  stop(): void {
    clearInterval(this.#clock);
    this.#clock = undefined;
    this.#probing = undefined;
    this.#endProbe();
  }

  #tick(): void {
    if (!this.connection.hasOpenRequests()) return this.stop();
    this.#silence += 1000;
    if (this.#silence === probeAfter) void this.probe(competeAfter - probeAfter);
    if (this.#silence >= competeAfter) this.connection.compete();
    if (this.#silence >= closeAfter) this.connection.close();
  }
}
