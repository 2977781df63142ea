/*
 * Feeds the error functions the failures that servers, gateways and the app itself produce, and
 * checks which text the user sees and whether a request counts as unanswered or worth repeating.
 * Errors are plain objects, `Error` instances or HTTP errors built by `http`. The last group
 * covers the readers of fields that may hold JSON text.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { asList, asRecord } from './as-record';
import { errorText, isTemporary, isUnanswered, reasonOr } from './error-text';
import { Refusal } from './refusal';

const http = (status: number, error: unknown) => new HttpErrorResponse({ status, error });

describe('errorText', () => {
  // A text reaches the user if it is neither JSON nor HTML. English is replaced by the general
  // sentence in errors of the app and in replies with a status from 500.
  it.each([
    ['您的邮箱还未验证', { code: -38, msg: '您的邮箱还未验证' }],
    ['连接已断开', new Error('连接已断开')],
    ['系统错误,请稍后重试', new Error('The mall did not list the cards.')],
    ['不在钉钉客户端', '不在钉钉客户端'],
    ['密码错误', http(401, { code: 401, message: '密码错误' })],
    ['系统错误,请稍后重试', http(502, '<html>Bad Gateway</html>')],
    ['系统错误,请稍后重试', http(503, { status: 503, message: 'Service Unavailable' })],
    ['网络连接失败,请稍后重试', http(0, null)],
    ['系统错误,请稍后重试', new TypeError("Cannot read properties of null (reading 'id')")],
    ['系统错误,请稍后重试', { code: 5 }],
    ['系统错误,请稍后重试', new Error('{"code":-500,"msg":""}')],
    ['系统错误,请稍后重试', undefined],
  ])('%s', (text, error) => expect(errorText(error)).toBe(text));
});

// The last case has a Chinese text but is neither a `Refusal` nor an HTTP error, so its text isn't
// a reason given by the server.
it.each([
  ['不可用车', new Refusal(-1, '不可用车')],
  ['不可用车', http(400, { code: -1, message: '不可用车' })],
  ['叫车失败', new Refusal(-1, '')],
  ['叫车失败', new Refusal(500, 'Internal Server Error')],
  ['叫车失败', new Refusal(-1, '<html><title>系统维护</title></html>')],
  ['叫车失败', http(503, '<h1>服务不可用</h1>')],
  ['叫车失败', http(0, null)],
  ['叫车失败', new Error('连接超时，请重试')],
])('reasonOr returns %s', (text, error) => expect(reasonOr('叫车失败')(error)).toBe(text));

it('a request counts as unanswered if the reply is missing, incomplete or the page of a proxy', () => {
  const statuses = [0, 200, 204, 400, 401, 500, 502, 503, 504];
  // 503 is absent because it counts as an answer, unlike 502 and 504.
  expect(statuses.filter((status) => isUnanswered(http(status, '<html>')))).toEqual([0, 200, 204, 502, 504]);
});

// With status 500, a missing code counts as a fault of the server, but a code such as 501 is a
// refusal. The sign of the code doesn't matter.
it.each([
  [true, http(500, { message: 'Internal Server Error' })],
  [true, http(500, { code: -500 })],
  [true, http(503, '<html>')],
  [true, { code: 500 }],
  [false, http(500, { code: 501, message: '余票不足' })],
  [false, http(400, { code: 400 })],
  [false, { code: 0 }],
  [false, null],
])('isPassing returns %s for %j', (isSo, error) => expect(isTemporary(error)).toBe(isSo));

describe('asRecord and asList', () => {
  it('read a field that is stored as an object or as JSON text, and ignore other values', () => {
    const query = { isRoundTrip: true };
    // `toBe` requires the same object, not a copy.
    expect(asRecord(query)).toBe(query);
    expect(asRecord(JSON.stringify(query))).toEqual(query);
    expect(['', 'null', '5', '[1]', '{', null, undefined, 7].map((value) => asRecord(value))).toEqual(
      Array(8).fill(undefined),
    );
    expect(asList('["2038349"]')).toEqual(['2038349']);
    expect(asList('{}')).toEqual([]);
  });
});
