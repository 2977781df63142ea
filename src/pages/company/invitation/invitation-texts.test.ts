/*
 * Checks the countdown format and, for several browsers, how the link is shared and how the SMS
 * link begins.
 */
import { countdown, offerOn, smsLink } from './invitation-texts';

it.each([
  [86399, '23:59:59'],
  [3600, '1:00:00'],
  [59, '0:00:59'],
  [-5, '0:00:00'],
])('%i seconds are shown as %s', (seconds, text) => expect(countdown(seconds)).toBe(text));

it.each([
  ['(iPhone; CPU iPhone OS 17_0) AppleWebKit/605.1.15 Mobile/15E148', 'panel', 'sms:?&body='],
  ['(Linux; Android 14) AppleWebKit/537.36 Chrome/120.0 Mobile Safari/537.36', 'panel', 'sms:?body='],
  ['(Android 14; Mobile; rv:120.0) Gecko/120.0 Firefox/120.0', 'hyperlink', 'sms:?body='],
  ['(Windows NT 10.0) AppleWebKit/537.36 Chrome/120.0 Safari/537.36', 'copy', undefined],
])('users on %s share the link by %s', (userAgent, offer, start) => {
  expect(offerOn({ userAgent, appVersion: userAgent })).toBe(offer);
  // The "&" in the name must be encoded, otherwise it would end the `body` parameter.
  const text = encodeURIComponent('A&B邀请您注册澄帆商旅,详情https://a.example/#/x');
  // On the desktop `start` is undefined, so the expected link is undefined too.
  expect(smsLink(userAgent, 'A&B', 'https://a.example/#/x')).toBe(start && start + text);
});
