/*
 * Runs the pipes as plain objects, without a template, against a table of inputs and expected
 * outputs. Each entry of the table pairs one pipe instance with its rows, and the loop at the end
 * turns each entry into one test. The pipes keep no state between calls, so one instance can serve
 * all its rows.
 */
import { type PipeTransform } from '@angular/core';
import {
  CitySplicePipe,
  CompanyNamePipe,
  IdCardChange,
  KeywordPipe,
  MobileNumPipe,
  ShortNamePipe,
} from './names.pipes';
import {
  AmountPipe,
  CurrencyIntPipe,
  DistancePipe,
  MoneyPipe,
  ToIntegerPipe,
  TransformUnitPipe,
} from './numbers.pipes';

/**
 * `argument` is the second parameter of `transform`: the unit for `TransformUnitPipe`, the keyword
 * for `KeywordPipe`.
 */
type Case = [input: unknown, output: unknown, argument?: string];

const hit = (text: string) => `<b class="cf-hit">${text}</b>`;

/**
 * Many rows sit on a boundary. 1005 metres are 1.005 km, which rounds to 1.01, and 11990 is cut to
 * 11 thousands, so 1.1万+. 9999.5 is below 10000, so it is rounded to "10000" without a unit.
 * Halves of negative amounts differ: `MoneyPipe` turns -12.345 into -12.34, but
 * `TransformUnitPipe` turns -2.5 into -3. Eight characters of a city name leave two in the middle,
 * hence six dots. "Mary Ann Lee" matches neither Latin pattern, so its last two characters remain.
 * "𠮷" takes two UTF-16 units but must count as one character.
 */
const cases: [PipeTransform, Case[]][] = [
  [
    new MoneyPipe(),
    [
      [undefined, 0],
      [0, 0],
      ['', 0],
      [12, 12],
      ['12.00', 12],
      [12.5, '12.50'],
      ['12.345', '12.35'],
      [-12.345, '-12.34'],
      [1.005, '1.01'],
      [4.999, 5],
      [99.995, 100],
      [0.004, 0],
      ['面议', '面议'],
    ],
  ],
  [
    new AmountPipe(),
    [
      ['399.00', 399],
      [399, 399],
      ['530.50', 530.5],
      [0, 0],
      ['', ''],
      [null, ''],
      ['面议', '面议'],
    ],
  ],
  [
    new CurrencyIntPipe(),
    [
      [-1, '暂无预算'],
      [' -1 ', '暂无预算'],
      ['12.50', '12.5'],
      [' 1 00 ', 100],
      [12.34, '12.3'],
      [12.35, '12.4'],
      [12.04, '12.0'],
      [-2.56, '-2.6'],
      ['-5', '-5'],
      ['1,200', '1,200'],
      ['', ''],
      [undefined, ''],
    ],
  ],
  [
    new TransformUnitPipe(),
    [
      [0, '0', 'money'],
      ['', '0', 'money'],
      [9999.4, '9999', 'money'],
      [9999.5, '10000', 'money'],
      [-2.5, '-3', 'money'],
      [10000, '1万+', 'money'],
      ['11990', '1.1万+', 'money'],
      [10999, '1.0万+', 'money'],
      [30000, '3万+', 'money'],
      [-30000, '-30000', 'money'],
      [30000, '', 'metre'],
      [undefined, '', 'money'],
    ],
  ],
  [
    new ToIntegerPipe(),
    [
      [12.7, 12],
      ['-1.5', -2],
      ['', 0],
    ],
  ],
  [
    new DistancePipe(),
    [
      [0, ''],
      [undefined, ''],
      [123.45, '123.45米'],
      [499, '499米'],
      [500, '0.50公里'],
      [1005, '1.01公里'],
      [1234, '1.23公里'],
      ['附近', ''],
    ],
  ],
  [
    new MobileNumPipe(),
    [
      ['13800000001', '138*****001'],
      ['13800', '138**'],
      ['13', '13'],
      [13800000001, ''],
    ],
  ],
  [
    new IdCardChange(),
    [
      ['13800000001', '13********1'],
      ['E123', 'E1*3'],
      ['E12', 'E12'],
      ['E', 'E'],
      ['', undefined],
    ],
  ],
  [
    new CompanyNamePipe(),
    [
      ['澄帆商旅科技', '澄帆商旅科技'],
      ['澄帆商旅科技部', '澄帆商旅科技···'],
      [undefined, undefined],
    ],
  ],
  [
    new ShortNamePipe(),
    [
      ['欧阳文静', '文静'],
      ['李', '李'],
      ['John Smith', 'JS'],
      ['john smith', 'js'],
      ['John', 'Jo'],
      ['A', 'A'],
      ['Mary Ann Lee', 'ee'],
      ['李John', 'hn'],
      ['张𠮷', '张𠮷'],
      ['', ''],
    ],
  ],
  [
    new CitySplicePipe(),
    [
      ['呼伦贝尔海拉', '呼伦贝尔海拉'],
      ['一二三四五六七', '一二三...五六七'],
      ['一二三四五六七八', '一二三......六七八'],
      ['一二三四五六七八九十', '一二三............八九十'],
      [undefined, undefined],
    ],
  ],
  [
    new KeywordPipe(),
    [
      ['上海市上海虹桥', `${hit('上海')}市${hit('上海')}虹桥`, ' 上 海 '],
      ['Hotel & hotel', `Hotel &amp; ${hit('hotel')}`, 'hotel'],
      ['<img onerror=1>', '&lt;img onerror=1&gt;'],
      ['<b>A&B</b>', `&lt;b&gt;${hit('A&amp;B')}&lt;/b&gt;`, 'A&B'],
      ['上海', '上海', '  '],
      [undefined, '', '上海'],
    ],
  ],
];

for (const [pipe, rows] of cases) {
  it(`${pipe.constructor.name} formats its inputs`, () => {
    for (const [input, output, argument] of rows) {
      // `toBe` also compares the type, so a pipe that returns "12" instead of 12 fails. The
      // message names the row, since the title names only the pipe.
      expect(pipe.transform(input, argument), `${JSON.stringify(input)} ${argument ?? ''}`).toBe(output);
    }
  });
}
