/*
 * Checks what the handler for uncaught errors logs, passes on and leaves out. The log,
 * `console.error` and `reportError` are replaced by functions that fill `logged`, `printed` and
 * `reported`, so the tests compare what reached these outputs.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AliyunLogger, type LogRecord } from '@shared/remote-log';
import { ErrorLogger } from './error-logger';

describe('ErrorLogger', () => {
  const logged: LogRecord[] = [];
  let handler: ErrorLogger;
  let printed: unknown[][];
  let reported: unknown[];

  beforeEach(() => {
    logged.length = 0;
    printed = [];
    vi.spyOn(console, 'error').mockImplementation((...args) => void printed.push(args));
    reported = [];
    vi.stubGlobal('reportError', (error: unknown) => reported.push(error));
    localStorage.setItem('uid', 'chengfan1Id');
    const log = { error: (record: LogRecord) => logged.push(record) };
    TestBed.configureTestingModule({ providers: [{ provide: AliyunLogger, useValue: log }] });
    // Each test needs a new handler: `refused` occurs in several tests, and a handler that had
    // seen it would drop it.
    handler = TestBed.inject(ErrorLogger);
  });
  afterEach(() => {
    vi.restoreAllMocks();
    vi.unstubAllGlobals();
  });

  const refused = new HttpErrorResponse({ status: 403, url: '/x' });
  it.each([
    ['an error', new Error('坏了'), { c: '坏了', type: 'client' }],
    ['a text', '坏了', { c: '坏了', type: 'client' }],
    ['a record without a message', { code: 3 }, { c: '{"code":3}', type: 'client' }],
    ['a failed request', refused, { c: refused.message, type: 'client httpRequest', status: 403 }],
    [
      'a failed request that a promise was rejected with',
      Object.assign(new Error('Uncaught (in promise)'), { rejection: refused }),
      { c: refused.message, type: 'client httpRequest', status: 403 },
    ],
  ])("logs and reports %s, and doesn't throw", (_, error, record) => {
    handler.handleError(error);
    expect(logged).toEqual([{ l: 'error', t: expect.any(Date), uid: 'chengfan1Id', ...record }]);
    // The whole error is reported, even when the record was made from its `rejection`.
    expect(reported).toEqual([error]);
  });

  it('logs an error only once if it occurs at every change detection', () => {
    const fail = () => {
      throw new TypeError("Cannot read properties of null (reading 'name')");
    };
    // The loop throws from the same place each time, so three distinct errors share one stack
    // text, by which the handler recognizes repeats. They count once, and the other error below
    // makes two.
    for (const check of [fail, fail, fail]) {
      try {
        check();
      } catch (error) {
        handler.handleError(error);
      }
    }
    handler.handleError(new Error('别的'));
    expect([logged.length, reported.length]).toEqual([2, 2]);
  });

  it('ignores failed requests while the device is offline', () => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    // Offline, the handler returns before it remembers the error, so the same failure could still
    // be logged later.
    handler.handleError(refused);
    expect([logged, reported, printed]).toEqual([[], [], [['No Internet Connection']]]);
  });

  it('still reports the error when the log is not ready', () => {
    // The handler holds this same object, so its next call to the log throws. It catches and
    // prints that failure, then goes on to report the original error.
    TestBed.inject(AliyunLogger).error = () => {
      throw new Error('call this before need call init');
    };
    const error = new Error('坏了');
    handler.handleError(error);
    expect(reported).toEqual([error]);
  });
});
