/*
 * Taps the button once for each prepared way in which the list can end, and checks what reaches
 * `done`, the list and the button's text. The replaced `modal` records its parameters and answers
 * with the entry of `ends` at the same position, so the order of the entries matters.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type OverlayEnd, Overlays } from '@app/navigation';
import { type ListOptions, type ListParams } from '../modal-dialog/list-options';
import { ModalListComponent } from './modal-list.component';

@Component({
  imports: [ModalListComponent],
  template: '<button modal-list dlgPlaceholder="请选择审批人" ngModal="甲" [dlgOptions]="options">搜索</button>',
})
class Page {
  done: string[] = [];
  options: ListOptions<string> = { query: async () => [], done: (picked) => this.done.push(picked) };
}

it('calls `done` with the picked item, but not if the user cancels', async () => {
  const opened: ListParams[] = [];
  // The first three count as no pick: an empty text, no data, and data whose promise rejects.
  const ends: OverlayEnd<unknown>[] = [
    { data: '' },
    {},
    { data: Promise.reject(new Error('no picture')) },
    { data: '乙' },
  ];
  const modal = (_page: unknown, params: ListParams) => {
    opened.push(params);
    return { closed: Promise.resolve(ends[opened.length - 1]) };
  };
  TestBed.overrideProvider(Overlays, { useValue: { modal } });
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const fixture = TestBed.createComponent(Page);
  const { options, done } = fixture.componentInstance;
  const button: HTMLElement = fixture.nativeElement.querySelector('button');

  for (const _end of ends) {
    fixture.detectChanges();
    button.click();
    await fixture.whenStable();
  }
  fixture.detectChanges();
  expect(done).toEqual(['乙']);
  // Even the fourth opening gets '甲', because the value changes only after a pick.
  expect(opened).toEqual(Array(4).fill({ options, value: '甲', historyData: [], listType: false }));
  expect(options.placeholder).toBe('请选择审批人');
  expect(button.textContent).toContain('请选择审批人');

  // A value is set by now, so `listType` alone hides the placeholder.
  options.listType = 'hotel';
  fixture.detectChanges();
  expect(button.textContent.trim()).toBe('搜索');
});
