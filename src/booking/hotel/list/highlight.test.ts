/*
 * Checks `highlighted` with mixed case, characters special to regular expressions, HTML characters
 * and an empty keyword.
 */
import { highlighted } from './highlight';

it.each([
  ['Cloud酒店CLOUD', 'cloud', '[cloud]酒店[cloud]'],
  ['云栖(西湖店)', '(西', '云栖[(西]湖店)'],
  ['A.B酒店', '.', 'A[.]B酒店'],
  ['<i>A&B</i>', '&', '&lt;i&gt;A[&amp;]B&lt;/i&gt;'],
  ['云栖', '', '云栖'],
])('in the name %s, highlights the keyword "%s"', (name, keyword, shown) => {
  // Brackets replace the markup to keep the table above readable.
  expect(highlighted(name, keyword).replaceAll('<b class="cf-hit">', '[').replaceAll('</b>', ']')).toBe(shown);
});
