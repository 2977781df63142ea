/*
 * Checks the logger's order of calls and the exact addresses it requests, with a stubbed `fetch`
 * that records each address and then rejects, so nothing reaches the network.
 */
import { TestBed } from '@angular/core/testing';
import { AliyunLogger } from './remote-log';

describe('AliyunLogger', () => {
  const sent: string[] = [];
  beforeEach(() => {
    sent.length = 0;
    vi.stubGlobal('fetch', (address: string) => (sent.push(address), Promise.reject(new TypeError('unreachable'))));
  });
  afterEach(() => vi.unstubAllGlobals());

  it('sends one request for each record, without its empty fields', () => {
    const log = TestBed.inject(AliyunLogger);
    // This must run before `init`, since a tracker, once set, is never replaced.
    expect(() => log.error({ c: 'x' })).toThrow('call this before need call init');

    log.init('log.test', 'chengfan', 'chengfan-v2');
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    log.init('other.test', 'a', 'b');
    expect(warn).toHaveBeenCalledWith('logger has init, will ignore this init!');

    const t = new Date(0);
    // Only truthy values are sent: the number 0 is dropped, but the text '0' stays as `zero=0`.
    log.error({ c: '余额 &', l: 'error', t, status: 0, none: null, off: false, empty: '', zero: '0' });
    log.debug({ 类: 1 });
    const track = 'https://chengfan.log.test/logstores/chengfan-v2/track?APIVersion=0.6.0';
    expect(sent).toEqual([
      `${track}&c=%E4%BD%99%E9%A2%9D%20%26&l=error&t=${encodeURIComponent(String(t))}&zero=0`,
      `${track}&%E7%B1%BB=1`,
    ]);
  });
});
