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

/** Milliseconds that a probe may take if the connection may have just been lost. */
const quickProbeTimeout = 3000;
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
 *
 * Once the probe is answered, the app stops checking until the next request.
 */
export class Liveness {
  #receivedAt = Date.now();
  /** Milliseconds without an answer. Stands still while the phone sleeps. */
  #elapsed = 0;
  #timer?: ReturnType<typeof setInterval>;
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
    this.#elapsed = 0;
    // The probe is answered, so stop until the next request. Otherwise, the app would send a probe every 5 s during a
    // slow request.
    if (this.#probing) this.stop();
  }

  noteSent(): void {
    // In Angular's zone, each tick would make Angular update the page.
    this.#timer ??= Zone.root.run(() => setInterval(() => this.#tick(), 1000));
  }

  /**
   * Called when the connection may have just been lost. Sends a probe. If nothing arrives within 3 s, the app opens a
   * competing socket. Resolves when the connection has proved to work, or has ended.
   */
  probe(): Promise<void> {
    // Act as if nothing had arrived for 7 s, so that the competing socket opens after 3 s.
    this.#elapsed = Math.max(this.#elapsed, competeAfter - quickProbeTimeout);
    return this.#sendProbe();
  }

  stop(): void {
    clearInterval(this.#timer);
    this.#timer = undefined;
    this.#elapsed = 0;
    this.#probing = undefined;
    this.#endProbe();
  }

  #sendProbe(): Promise<void> {
    if (!this.#probing) {
      this.#probing = new Promise((resolve) => (this.#endProbe = resolve));
      // This calls `noteSent()`, which starts the timer.
      this.connection.sendProbe();
    }
    return this.#probing;
  }

  #tick(): void {
    if (!this.connection.hasOpenRequests()) return this.stop();
    this.#elapsed += 1000;
    if (this.#elapsed >= probeAfter) void this.#sendProbe();
    if (this.#elapsed >= replaceAfter) this.connection.replace();
    else if (this.#elapsed >= competeAfter) this.connection.compete();
  }
}
