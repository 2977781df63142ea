/// <reference types="zone.js" />

/** What a pulse needs of its connection. */
interface Connection {
  /** Whether a call is out. */
  isAwaited(): boolean;
  /** Sends a question that anybody at the other end answers at once. */
  ask(): void;
  /** Tries another connection, which replaces this one if it is answered first. */
  challenge(): void;
  end(): void;
}

/** Seconds of silence after which we ask whether anybody is there, try another connection, and give up. */
const doubtful = 5;
const silent = 10;
const dead = 25;
/** Seconds for the answer of a connection that may have been lost just now. */
const quick = 3;
/** Milliseconds in which the servers send two heartbeats, one every 25 seconds. */
const twoHeartbeats = 55_000;

/**
 * Finds out whether a connection that looks open still is. After a sleep or a change of networks nothing arrives any
 * more, and nothing fails either. On a good line the answers and heartbeats say enough. A slow one looks the same as a
 * dead one, but another connection on it is as slow: only one that gets its answer first shows that this one is lost.
 */
export class Pulse {
  private heardAt = Date.now();
  /** Counted while a call is out, and only as long as the app is awake. */
  private silentSeconds = 0;
  private clock?: ReturnType<typeof setInterval>;
  /** While we ask: settles with a sign of life, or with the end of the connection. */
  private answer?: Promise<void>;
  private settle = () => {};

  constructor(private readonly connection: Connection) {}

  /** Whether a call that is sent now may be lost, and nobody know it. */
  get isInDoubt(): boolean {
    return !!this.answer || Date.now() - this.heardAt > twoHeartbeats;
  }

  /** Something has arrived, whatever it was. */
  heard(): void {
    this.heardAt = Date.now();
    this.silentSeconds = 0;
    // Of a slow call we ask only once, until another follows it.
    if (this.answer) this.stop();
  }

  /** Something was sent. */
  follow(): void {
    if (this.clock) return;
    this.silentSeconds = 0;
    this.clock = Zone.root.run(() => setInterval(() => this.tick(), 1000));
  }

  /** Asks whether anybody is there. Settles once that is known: then the connection stands, or has ended. */
  check(seconds = quick): Promise<void> {
    if (!this.answer) {
      this.answer = new Promise((resolve) => (this.settle = resolve));
      this.connection.ask();
    }
    this.silentSeconds = Math.max(this.silentSeconds, silent - seconds);
    return this.answer;
  }

  stop(): void {
    clearInterval(this.clock);
    this.clock = undefined;
    this.answer = undefined;
    this.settle();
  }

  private tick(): void {
    if (!this.connection.isAwaited()) return this.stop();
    this.silentSeconds++;
    if (this.silentSeconds === doubtful) void this.check(silent - doubtful);
    if (this.silentSeconds >= silent) this.connection.challenge();
    if (this.silentSeconds >= dead) this.connection.end();
  }
}
