import { Injectable, NgZone, inject } from '@angular/core';

/** The fields of a log entry, sent in this order. Empty values, false and 0 are left out. */
export type LogRecord = Record<string, unknown>;

/** Sends log entries to a hosted log store, one request for each entry. */
class AliLogTracker {
  private readonly prefix: string;

  constructor(endpoint: string, project: string, logStore: string) {
    this.prefix = `https://${project}.${endpoint}/logstores/${logStore}/track?APIVersion=0.6.0`;
  }

  send(record: LogRecord): void {
    const pairs = Object.entries(record)
      .filter(([, value]) => value)
      .map((pair) => '&' + pair.map((text) => encodeURIComponent(String(text))).join('='));
    // Ignore a failed request. Otherwise, the app would log this error, too, and fail again.
    fetch(this.prefix + pairs.join(''), { mode: 'no-cors', credentials: 'omit' }).catch(() => {});
  }
}

/** `error`, `info` and `debug` all do the same: the level is in the record's field `l`. */
@Injectable({ providedIn: 'root' })
export class AliyunLogger {
  private readonly zone = inject(NgZone);
  private tracker?: AliLogTracker;

  init(endpoint: string, project: string, logStore: string): void {
    if (this.tracker) console.warn('logger has init, will ignore this init!');
    else this.tracker = new AliLogTracker(endpoint, project, logStore);
  }

  logger(record: LogRecord): void {
    const { tracker } = this;
    if (!tracker) throw new Error('call this before need call init');
    try {
      // In Angular's zone, logging an error of the change detection would start the change detection again.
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
