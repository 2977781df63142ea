/// <reference types="zone.js" />
import { competeAfter, probeAfter, replaceAfter } from './timeouts';

/** The connection to check. */
interface Connection {
  hasOpenRequests(): boolean;
  /** Sends a request that the server answers at once. */
  sendProbe(): void;
  /** Opens a second socket if there is none. It replaces this connection if the server answers there first. */
  compete(): void;
  /** Closes this connection, and opens a new one. */
  replace(): void;
}

/** Milliseconds that a probe may take if the network may have just changed. */
const quickProbe = 3000;
/** Milliseconds in which the server sends two heartbeats, one every 25 seconds. */
const twoHeartbeats = 55_000;

/**
 * Finds out whether a connection that looks open still works. After a sleep of the phone or a change of networks,
 * nothing arrives any more, but the browser reports no error. On a slow network, a connection that works looks the
 * same. So if nothing arrives while a request is open, the app does this:
 *
 *      5 s  It sends a probe.
 *     10 s  It opens a competing socket.
 *     25 s  It replaces the connection.
 */
export class Liveness {
  #receivedAt = Date.now();
  /** The time on the list above, in milliseconds. It stands still while the phone sleeps. */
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
    // The connection works. If the clock went on, the app would send another probe every 5 s during a slow request. The
    // next request starts the clock again.
    if (this.#probing) this.stop();
  }

  /** Called when the app has sent a request. */
  noteSent(): void {
    this.#clock ??= Zone.root.run(() => setInterval(() => this.#tick(), 1000));
  }

  /**
   * Sends a probe. If nothing arrives within `timeout`, the app opens a competing socket. Resolves when the connection
   * has proved to work, or has ended.
   */
  probe(timeout = quickProbe): Promise<void> {
    // Moves the clock forward, so that `timeout` is left until `competeAfter`.
    this.#silence = Math.max(this.#silence, competeAfter - timeout);
    if (!this.#probing) {
      this.#probing = new Promise((resolve) => (this.#endProbe = resolve));
      // This calls `noteSent()`, which starts the clock.
      this.connection.sendProbe();
    }
    return this.#probing;
  }

  stop(): void {
    clearInterval(this.#clock);
    this.#clock = undefined;
    this.#silence = 0;
    this.#probing = undefined;
    this.#endProbe();
  }

  #tick(): void {
    if (!this.connection.hasOpenRequests()) return this.stop();
    this.#silence += 1000;
    if (this.#silence === probeAfter) void this.probe(competeAfter - probeAfter);
    if (this.#silence >= replaceAfter) this.connection.replace();
    else if (this.#silence >= competeAfter) this.connection.compete();
  }
}
