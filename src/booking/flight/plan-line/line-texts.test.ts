/*
 * Checks how the texts of a flight line are shortened and which parts are left out when data is
 * missing.
 */
import { airportText, factsText } from './line-texts';

// The first name has exactly six characters and stays whole, the second has seven and is cut.
it.each([
  ['萧山国际机场', 'T3', '萧山国际机场 T3'],
  ['地窝堡国际机场', '--', '地窝堡国际机...'],
  [null, '', ''],
])('shows the airport %s with the terminal %s', (name, terminal, text) => {
  expect(airportText(name, terminal)).toBe(text);
});

it.each([
  [
    { cabinName: '经济舱', cabinCode: 'Y', aircraft: { code: '333', shape: 'L' }, hasBreakfast: true },
    '经济舱/Y I 333 (宽) I有餐食',
  ],
  [{ cabinName: '经济舱', cabinCode: '', aircraft: { code: '738', shape: '' } }, 'I 738'],
  [{ cabinCode: 'Y' }, '/Y'],
  [null, ''],
])('shows only the known data of %j', (detail, text) => {
  expect(factsText(detail)).toBe(text);
});
