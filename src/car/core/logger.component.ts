import { DestroyRef, Directive, type OnInit, inject } from '@angular/core';
import { AliyunLogger } from '@shared/remote-log';
import { storedText } from '@shared/stored-key';

const loggerUid = storedText('ng-logger-uid', 'device');

/** Writes a line to the remote log when the component is destroyed, and with `logsEntering` also when it is created. */
@Directive()
export abstract class LoggerComponent implements OnInit {
  protected abstract readonly logName: string;
  protected readonly logsEntering: boolean = false;
  private readonly remoteLog = inject(AliyunLogger);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.record('leave'));
  }

  ngOnInit(): void {
    if (this.logsEntering) this.record('enter');
  }

  getUid(): string {
    return loggerUid.get() || `${Date.now()}${Math.ceil(Math.random() * 100)}`;
  }

  private record(what: 'enter' | 'leave'): void {
    this.remoteLog.debug({ c: `${what} ${this.logName}`, l: 'debug', t: new Date(), uid: this.getUid() });
  }
}
