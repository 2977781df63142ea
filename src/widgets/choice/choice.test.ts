/*
 * Tests the choice components inside small pages that bind them as real pages do. `open` creates
 * such a page and returns its instance with two helpers, which find buttons by their text and read
 * the checked ones from `aria-checked`. The tests then compare the drawn state with the page's own
 * fields.
 */
import { Component, type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AllCheckedComponent } from './all-checked.component';
import { NewRadioComponent } from './new-radio.component';
import { SingleCheckComponent } from './single-check.component';
import { SortSelectComponent } from './sort-select.component';

/** Returns functions to tap the page's buttons, and to read which buttons are checked. */
function open<T>(page: Type<T>) {
  const fixture = TestBed.createComponent(page);
  fixture.detectChanges();
  const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  // The text without the parts that screen readers skip. It is taken from a copy, so the page
  // keeps those parts.
  const name = (button: Element) => {
    const heard = button.cloneNode(true) as Element;
    heard.querySelectorAll('[aria-hidden]').forEach((element) => element.remove());
    return heard.textContent.trim();
  };
  return {
    page: fixture.componentInstance,
    // Taps the first button whose text contains `text`, and throws if there is none. It draws only
    // after the click, so a field that the test changed just before reaches the components after
    // the tap.
    tap(text: string) {
      buttons()
        .find((button) => name(button).includes(text))!
        .click();
      fixture.detectChanges();
    },
    checked: () =>
      buttons()
        .filter((button) => button.ariaChecked === 'true')
        .map(name),
  };
}

it("checkboxes change the page's own array, which stays sorted as text", () => {
  @Component({
    imports: [AllCheckedComponent, SingleCheckComponent],
    template: `
      <all-checked [checkedOption]="options" [checkValues]="chosen" (selected)="chosen = $event" />
      @for (option of options; track option) {
        <single-check [singleOption]="option" [values]="chosen" (selected)="chosen = $event" />
      }
    `,
  })
  class Page {
    /**
     * The names are in three different places, and the row must find each of them.
     */
    options = [
      { value: 9, name: '九' },
      { value: 10, staff: { name: '十' } },
      { value: 8, project: { name: '八' } },
    ];
    /**
     * The value is there twice, so the first tap on its row removes one copy and the row stays
     * checked.
     */
    chosen = [9, 9];
  }
  const { page, tap, checked } = open(Page);
  const list = page.chosen;
  tap('九');
  expect(checked()).toEqual(['九']);
  tap('十');
  expect(page.chosen).toBe(list);
  // 10 was added behind 9, and sorting as text moved it to the front, since "1" comes before "9".
  expect(list).toEqual([10, 9]);
  tap('八');
  expect(checked()).toEqual(['全选', '九', '十', '八']);
  tap('全选');
  expect(page.chosen).toEqual([]);
  // Clearing gave the page a new array, so the old one still has its three values.
  expect(list).toEqual([10, 8, 9]);
  tap('八');
  tap('全选');
  // 全选 takes the order of the options and doesn't sort.
  expect(page.chosen).toEqual([9, 10, 8]);
  tap('十');
  // Removing a value doesn't sort either, or this would be [8, 9].
  expect(page.chosen).toEqual([9, 8]);
  page.options = [];
  page.chosen = [];
  tap('全选');
  expect(checked()).toEqual([]);
});

it('radio buttons choose one option, and report a repeated tap too', () => {
  @Component({
    imports: [NewRadioComponent],
    template: `
      @for (option of options; track option) {
        <new-radio [options]="option" [values]="sex" (selected)="choose($event)" />
      }
    `,
  })
  class Page {
    options = [
      { value: 1, name: '男' },
      { value: 2, name: '女' },
    ];
    sex = 1;
    taps: number[] = [];
    choose(sex: number) {
      this.sex = sex;
      this.taps.push(sex);
    }
  }
  const { page, tap, checked } = open(Page);
  tap('女');
  tap('女');
  expect(checked()).toEqual(['女']);
  // The second tap changed no value but was still reported.
  expect(page.taps).toEqual([2, 2]);
});

it('the tick is at the option with the same value or name; an empty value only counts with the same name', () => {
  @Component({
    imports: [SortSelectComponent],
    template: '<sort-select [selectList]="orders" [select]="order" (done)="tapped = $event" />',
  })
  class Page {
    orders = [
      { name: '全部', value: 0 },
      { name: '待审批', value: 1 },
    ];
    /**
     * The value equals that of 全部, but 0 counts as empty and the names differ, so no option gets
     * the tick.
     */
    order: { name: string; value: number } | undefined = { name: '别名', value: 0 };
    tapped?: object;
  }
  const { page, tap, checked } = open(Page);
  expect(checked()).toEqual([]);
  // The name alone is enough here, as no option has the value 7.
  page.order = { name: '全部', value: 7 };
  tap('待审批');
  expect(checked()).toEqual(['全部']);
  // The page gets the option object itself. It doesn't change `order`, so the tick stayed at 全部 in
  // spite of the tap.
  expect(page.tapped).toBe(page.orders[1]);
  // Now the value 1 decides, although no option has this name.
  page.order = { name: '别名', value: 1 };
  tap('全部');
  expect(checked()).toEqual(['待审批']);
});
