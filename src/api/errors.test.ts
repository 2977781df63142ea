/*
 * Checks the error table, its message templates and the Chinese relative times that importing
 * `./errors` registers. The tests share one `ERR`, so the entry that the last test adds stays in
 * it for the rest of the file.
 */
import { fromNow } from '@shared/dates';
import { DefineErrorCode, ERR, ERROR_CODE_C } from './errors';

describe('errors', () => {
  it.each([
    [ERR.INVALID_FORMAT('mobile'), '参数 mobile 格式不正确'],
    [ERR.INVALID_FORMAT(), '参数 %s 格式不正确'],
    [ERR.PERMISSION_DENY('读取', '草稿'), '没有权限访问: 读取 草稿'],
    [ERR.ERROR_CODE_REDIFINE({ a: 1 }, 'X', '7'), '错误码重复定义: {"a":1}, X, 7, %s'],
  ])('fills the placeholders of a message: %s', (error, msg) => {
    expect(error).toBeInstanceOf(ERROR_CODE_C);
    expect([error.msg, error.message]).toEqual([msg, msg]);
  });

  it("`format` doesn't change the error, and its JSON has only the code and the message", () => {
    const error = new ERROR_CODE_C(-24, '还剩%d次，100%%有效');
    expect(error.format(5)).toBe('还剩5次，100%有效');
    expect(JSON.parse(JSON.stringify(error))).toEqual({ code: -24, msg: '还剩%d次，100%%有效' });
  });

  it('shows relative times, with another text for a single month', () => {
    vi.useFakeTimers({ now: new Date('2019-06-15T12:00:00+08:00') });
    expect(['2019-05-15T12:00:00', '2019-03-15T12:00:00', '2019-06-15T15:00:00'].map(fromNow)).toEqual([
      '1个月之前',
      '3月之前',
      '3小时之后',
    ]);
    vi.useRealTimers();
  });

  it('adds an error only if its name and code are new', () => {
    // LOGIN_AGAIN is a new name, but NEED_LOGIN already has -24, so the message begins with that
    // entry as JSON.
    expect(() => DefineErrorCode('LOGIN_AGAIN', -24, '重新登录')).toThrow(
      '错误码重复定义: {"code":-24,"msg":"登录已失效"}, LOGIN_AGAIN, -24, 重新登录',
    );
    // Here the name is taken and the code is free. This must run before the next line, after which
    // -60 is taken, too.
    expect(() => DefineErrorCode('NEED_LOGIN', -60, '')).toThrow('NEED_LOGIN, -60');
    DefineErrorCode('SEAT_TAKEN', -60, '座位%s已被占用');
    expect((ERR as unknown as Record<string, typeof ERR.SUCCESS>)['SEAT_TAKEN']('3A')).toMatchObject({
      code: -60,
      msg: '座位3A已被占用',
    });
  });
});
