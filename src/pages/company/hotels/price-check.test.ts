/*
 * Checks the message for each kind of wrong input, and that valid prices give none. "123.5" has
 * five characters, so it gets the length message before its decimals are noticed.
 */
import { problemWith } from './price-check';

it.each<[city: string, price: string, isTyped: boolean, message?: string]>([
  ['', '350', true, '城市不得为空'],
  ['北京', '', true, '协议价格不得为空'],
  ['北京', '0', false, '协议价格不得为空'],
  ...['0', '00', '12a', '-5', '1 2', '12.'].map((price): [string, string, boolean, string] => [
    '北京',
    price,
    true,
    '输入有效价格',
  ]),
  ['北京', '10000', true, '协议价格不能超过4位'],
  ['北京', '123.5', true, '协议价格不能超过4位'],
  ['北京', '12.5', true, '不能输入小数'],
  ['北京', '9999', true],
  ['北京', '12000', false],
])('a form with the city %j and the price %j (edited: %s) gets the message %j', (city, price, isTyped, message) => {
  expect(problemWith(city, price, isTyped)).toBe(message);
});
