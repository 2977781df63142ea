/*
 * Drives the search through its real input field and buttons, on a fake clock. The page records
 * the keywords it is asked for, answers them from `answers`, and collects each `update`. `open`
 * creates the page and returns helpers that act on it and then run change detection. A keyword
 * must have its answer in place before `type` lets the pause run out.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/navigation';
import { SearchListComponent } from './search-list.component';
import { type SearchOptions } from './search-options';

interface Person {
  id: string;
  name: string;
}

@Component({
  imports: [SearchListComponent],
  template: `<app-search-bar [options]="options" [targetIds]="ids" (update)="updates.push($event)" />`,
})
class Page {
  asked: string[] = [];
  answers: Record<string, Promise<(Person | null)[]>> = {};
  options: SearchOptions<Person> = {
    query: (keyword) => {
      this.asked.push(keyword);
      return this.answers[keyword];
    },
    checkbox: true,
    checkboxOption: { limit: 2, errMsg: '出差人数不得多于2人' },
    defaultId: 1,
  };
  ids = ['1'];
  updates: string[][] = [];
}

/**
 * The null entry must not become a row.
 */
const people = [{ id: '1', name: '甲' }, null, { id: '2', name: '乙' }, { id: '3', name: '丙' }];

describe('the search for colleagues', () => {
  const toasts: string[] = [];

  beforeEach(() => {
    vi.useFakeTimers();
    toasts.length = 0;
    // Messages end up in `toasts`, which the tests share, so it is emptied before each one.
    const toast = ({ message }: { message: string }) => toasts.push(message);
    TestBed.overrideProvider(Overlays, { useValue: { toast } });
  });
  afterEach(() => vi.useRealTimers());

  function open() {
    const fixture = TestBed.createComponent(Page);
    fixture.detectChanges();
    const find = (selector: string) => [...fixture.nativeElement.querySelectorAll(selector)] as HTMLElement[];
    return {
      page: fixture.componentInstance,
      rows: () => find('person-row .cf-cut').map((row) => row.textContent),
      text: () => fixture.nativeElement.textContent as string,
      // The default pause equals the 1000 ms that the component gives its search box. The async
      // timer call also lets answered promises settle before the rows are checked.
      async type(text: string, pause = 1000) {
        const [field] = find('input') as HTMLInputElement[];
        field.value = text;
        field.dispatchEvent(new Event('input'));
        await vi.advanceTimersByTimeAsync(pause);
        fixture.detectChanges();
      },
      tap(name: string) {
        find('button')
          .find((button) => button.textContent.includes(name))!
          .click();
        fixture.detectChanges();
      },
    };
  }

  it("adds people to the page's own array, up to the limit, and removes them", async () => {
    const { page, rows, type, tap } = open();
    page.answers['人'] = Promise.resolve(people);
    const { ids } = page;
    await type('人');
    expect(rows()).toEqual(['甲', '乙', '丙']);

    // '甲' is the fixed person, so the tap changes nothing.
    tap('甲');
    expect(page.updates).toEqual([]);
    tap('乙');
    tap('丙');
    // '1' counts towards the limit of 2, so '乙' still fits and '丙' is refused.
    expect(ids).toEqual(['1', '2']);
    expect(toasts).toEqual(['出差人数不得多于2人']);
    tap('乙');
    tap('丙');
    expect(ids).toEqual(['1', '3']);
    // Adding '乙', removing it and adding '丙' make three; the refused tap emits nothing.
    expect(page.updates).toHaveLength(3);
    expect(page.updates.every((update) => update === ids)).toBe(true);
  });

  it('searches after a pause in typing, and shows the results for the latest keyword', async () => {
    const { page, rows, type } = open();
    let answerFirst!: (found: Person[]) => void;
    page.answers = {
      甲乙: new Promise((resolve) => (answerFirst = resolve)),
      乙: Promise.resolve([{ id: '2', name: '乙' }]),
    };
    // 900 ms is less than the pause, so '甲' is never asked for.
    await type('甲', 900);
    await type('甲乙');
    await type('乙');
    // The answer to '甲乙' arrives after the one to '乙' and must not replace it.
    answerFirst([{ id: '9', name: '迟到' }]);
    await type('乙', 0);
    expect(page.asked).toEqual(['甲乙', '乙']);
    expect(rows()).toEqual(['乙']);

    // An empty field clears the rows at once, without a pause or a query.
    await type('', 0);
    expect(rows()).toEqual([]);
    expect(page.asked).toHaveLength(2);
  });

  it('keeps the previous results when a search fails, and offers a retry', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    const { page, rows, text, type, tap } = open();
    page.answers = { 人: Promise.resolve(people), 甲: Promise.reject(new Error('offline')) };
    await type('人');
    await type('甲');
    expect(rows()).toHaveLength(3);
    expect(text()).not.toContain('无搜索结果');

    // The retry asks for the same keyword again, so the new answer must be there before the tap.
    page.answers['甲'] = Promise.resolve([]);
    tap('搜索失败');
    await type('甲', 0);
    expect(rows()).toEqual([]);
    expect(text()).toContain('无搜索结果');
  });
});
