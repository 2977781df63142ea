import { HttpErrorResponse } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { AliyunLogger, type LogRecord } from '@shared/remote-log';
import { ErrorLogger } from './error-logger';

describe('ErrorLogger', () => {
  const logged: LogRecord[] = [];
  let handler: ErrorLogger;
  let printed: unknown[][];
  const handle = (error: unknown) => {
    try {
      handler.handleError(error);
    } catch (thrown) {
      return thrown;
    }
    return 'nothing thrown';
  };

  beforeEach(() => {
    logged.length = 0;
    printed = [];
    vi.spyOn(console, 'error').mockImplementation((...args) => void printed.push(args));
    localStorage.setItem('uid', 'chengfan1Id');
    const log = { error: (record: LogRecord) => logged.push(record) };
    TestBed.configureTestingModule({ providers: [{ provide: AliyunLogger, useValue: log }] });
    handler = TestBed.inject(ErrorLogger);
  });
  afterEach(() => vi.restoreAllMocks());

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
  ])('records %s once, prints it and throws it on', (_, error, record) => {
    expect(handle(error)).toBe(error);
    expect(logged).toEqual([{ l: 'error', t: expect.any(Date), uid: 'chengfan1Id', ...record }]);
    expect(printed).toEqual([[error]]);
  });

  it('does not record again what comes back because it was thrown on', () => {
    const error = new Error('坏了');
    expect([handle(error), handle(error)]).toEqual([error, error]);
    expect(logged).toHaveLength(1);
  });

  it('drops failed requests while the device is offline', () => {
    vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    expect(handle(refused)).toBe('nothing thrown');
    expect([logged, printed]).toEqual([[], [['No Internet Connection']]]);
  });

  it('still prints and throws the error when the log is not ready', () => {
    TestBed.inject(AliyunLogger).error = () => {
      throw new Error('call this before need call init');
    };
    const error = new Error('坏了');
    expect(handle(error)).toBe(error);
    expect(printed.at(-1)).toEqual([error]);
  });
});
