import { Injectable, NgZone, inject } from '@angular/core';

/** Named values, sent in their own order. Empty ones, false and 0 are left out. */
export type LogRecord = Record<string, unknown>;

/** Sends records to a hosted log store, one request each. */
class AliLogTracker {
  private readonly prefix: string;

  constructor(endpoint: string, project: string, logStore: string) {
    this.prefix = `https://${project}.${endpoint}/logstores/${logStore}/track?APIVersion=0.6.0`;
  }

  send(record: LogRecord): void {
    const pairs = Object.entries(record)
      .filter(([, value]) => value)
      .map((pair) => '&' + pair.map((text) => encodeURIComponent(String(text))).join('='));
    // A dead log host must not turn into a failure of its own, which would be logged again.
    fetch(this.prefix + pairs.join(''), { mode: 'no-cors', credentials: 'omit' }).catch(() => {});
  }
}

/** The remote log. The level travels as the record's field `l`; the names only say what the caller means. */
@Injectable({ providedIn: 'root' })
export class AliyunLogger {
  private readonly zone = inject(NgZone);
  private tracker?: AliLogTracker;

  /** Once, at start-up, before anything is logged. */
  init(endpoint: string, project: string, logStore: string): void {
    if (this.tracker) console.warn('logger has init, will ignore this init!');
    else this.tracker = new AliLogTracker(endpoint, project, logStore);
  }

  logger(record: LogRecord): void {
    const { tracker } = this;
    if (!tracker) throw new Error('call this before need call init');
    try {
      // Outside, because an error while the screen refreshes would refresh it again by being logged.
      this.zone.runOutsideAngular(() => tracker.send(record));
    } catch (error) {
      console.error(error);
    }
  }

  error(record: LogRecord): void {
    this.logger(record);
  }

  info(record: LogRecord): void {
    this.logger(record);
  }

  debug(record: LogRecord): void {
    this.logger(record);
  }
}
