/*
 * Records what `ngOnChanges` receives from watched properties, on two pages, so values shared
 * between instances would show.
 */
import { Directive, type OnChanges, type SimpleChanges } from '@angular/core';
import { Watch } from './watch';

@Directive()
class SearchPage implements OnChanges {
  /**
   * Must stand above the watched fields: setting their first values already calls `ngOnChanges`,
   * which pushes here.
   */
  readonly heard: unknown[] = [];
  @Watch() city = '杭州';
  @Watch() days = 1;

  ngOnChanges(changes: SimpleChanges): void {
    for (const [name, { previousValue, currentValue, firstChange }] of Object.entries(changes)) {
      // The last entry reads the property during the call, to prove that the new value is already
      // stored.
      this.heard.push([name, previousValue, currentValue, firstChange, this[name as 'city']]);
    }
  }
}

it('calls `ngOnChanges` after each change of a watched property', () => {
  const [page, other] = [new SearchPage(), new SearchPage()];
  page.heard.length = 0;
  page.city = '上海';
  page.city = '上海';
  page.days += 1;
  expect(page.heard).toEqual([
    ['city', '杭州', '上海', false, '上海'],
    ['days', 1, 2, false, 2],
  ]);
  expect(other.heard).toEqual([
    ['city', undefined, '杭州', false, '杭州'],
    ['days', undefined, 1, false, 1],
  ]);
});
