/*
 * Opens the page directly, with its parameters and `ModalRef` replaced, so no real navigation
 * takes place. `asked` collects the keywords that reach the query, and `closedWith` the results
 * with which the page closes. Both are shared by the tests and emptied before each one. Time is
 * fake, so a search starts only when `type` moves the clock.
 */
import { TestBed } from '@angular/core/testing';
import { ModalRef } from '@app/navigation';
import { PAGE_PARAMS } from '@app/navigation/page';
import { type ListParams } from '../modal-dialog/list-options';
import { type FoundItem } from '../search/search-options';
import { SelectFromListPage } from './select-from-list.page';

const found: Record<string, FoundItem[]> = {
  外滩: [{ name: '外滩酒店', distance: 320 }],
  新项目: [{ name: '新项目（二期）' }],
  项目: [{ name: '项目' }],
};

describe('the list from which one item is picked', () => {
  const closedWith: unknown[] = [];
  const asked: string[] = [];

  beforeEach(() => {
    vi.useFakeTimers();
    closedWith.length = asked.length = 0;
    // The page keeps the last hotel search for the session, and it would leak into the next test.
    sessionStorage.clear();
  });
  afterEach(() => vi.useRealTimers());

  function open({ options, ...params }: Partial<ListParams<FoundItem>> = {}) {
    const query = async (keyword: string) => {
      asked.push(keyword);
      return found[keyword] ?? [];
    };
    // Options from the test come last, so they can replace even `query`.
    const value = { ...params, options: { query, ...options } };
    // A test may open the page twice, and providers can't be overridden once the test module has
    // been used.
    TestBed.resetTestingModule();
    TestBed.overrideProvider(PAGE_PARAMS, { useValue: value });
    TestBed.overrideProvider(ModalRef, { useValue: { close: (data: unknown) => closedWith.push(data) } });
    const fixture = TestBed.createComponent(SelectFromListPage);
    fixture.detectChanges();
    const element: HTMLElement = fixture.nativeElement;
    // Called by hand, because no navigation runs the page's hook here.
    fixture.componentInstance.pageDidEnter();
    fixture.detectChanges();
    return {
      field: () => element.querySelector('input')!,
      text: () => element.textContent.replace(/\s+/g, ' ').trim(),
      async type(text: string) {
        const field = element.querySelector('input')!;
        field.value = text;
        field.dispatchEvent(new Event('input'));
        // Long enough for the pause in typing to end and the query to be answered.
        await vi.advanceTimersByTimeAsync(1500);
        fixture.detectChanges();
      },
      tap: (name: string) =>
        [...element.querySelectorAll('button')].find((button) => button.textContent.includes(name))!.click(),
    };
  }

  it('offers earlier choices until the user types, and returns the tapped item', async () => {
    const { text, type, tap } = open({ historyData: ['浦东机场'] });
    expect(text()).toContain('预订历史记录浦东机场无搜索结果');
    await type('外滩');
    expect(text()).not.toContain('浦东机场');
    tap('外滩酒店');
    // Clearing the field brings the earlier choices back without asking the query again.
    await type('');
    expect(asked).toEqual(['外滩']);
    tap('浦东机场');
    // A found item is returned as the same object, an earlier choice as its plain text.
    expect(closedWith).toEqual([found['外滩'][0], '浦东机场']);
  });

  it("says that nothing was found only if the caller can't create new items", async () => {
    const { text, type } = open({ options: { create: true } as never });
    expect(text()).toContain('无搜索结果');
    // `found` has no such keyword, so the result is empty and the user could create the item.
    await type('没有');
    expect(text()).not.toContain('无搜索结果');
  });

  it("returns the caller's `staffIds` when the user cancels", () => {
    const staffIds = ['1', '2'];
    open({ options: { staffIds } as never }).tap('取消');
    // Opened without `staffIds`, so cancelling returns undefined.
    open().tap('取消');
    expect(closedWith).toEqual([staffIds, undefined]);
    // `toEqual` accepts equal content; this line checks that the page returned a copy.
    expect(closedWith[0]).not.toBe(staffIds);
  });

  it('shows the last hotel search again after the user has chosen a hotel', async () => {
    const { text, type, tap } = open({ listType: 'hotel' });
    await type('无');
    expect(text()).toContain('未查询到符合条件的酒店');
    await type('外滩');
    expect(text()).toContain('距地标直线距离320米');
    tap('外滩酒店');

    // A new page instance: what it shows can only come from the stored search.
    const again = open({ listType: 'hotel' });
    expect(again.field().value).toBe('外滩');
    expect(again.text()).toContain('外滩酒店');
    // No third entry: the second opening ran no query.
    expect(asked).toEqual(['无', '外滩']);
  });
});
