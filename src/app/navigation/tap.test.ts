import { TestBed } from '@angular/core/testing';
import { Overlays, type ToastOptions } from './overlays';
import { Tap, type TapOptions } from './tap';

let seen: string[];
const refuse = () => Promise.reject({ code: 403, msg: '没有权限' });
const newTap = (options?: TapOptions) => TestBed.runInInjectionContext(() => new Tap(options));

beforeEach(() => {
  seen = [];
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const overlays = {
    toast: ({ message, cssClass }: ToastOptions) => seen.push(`${message} (${cssClass})`),
    loading: (text: string) => (seen.push(text), { close: async () => seen.push('closed') }),
  };
  TestBed.configureTestingModule({ providers: [{ provide: Overlays, useValue: overlays }] });
});

it('is busy and ignores taps until the work is done, then takes the next', async () => {
  const tap = newTap({ overlay: '保存中' });
  let finish!: () => void;
  const first = tap.run(() => new Promise<void>((resolve) => (finish = resolve)));
  expect(await tap.run(() => seen.push('second'))).toBe(false);
  expect([tap.busy, seen]).toEqual([true, ['保存中']]);

  finish();
  expect([await first, tap.busy]).toEqual([true, false]);
  await tap.run(() => seen.push('third'));
  expect(seen).toEqual(['保存中', 'closed', '保存中', 'third', 'closed']);
});

it.each<[string, TapOptions, string[]]>([
  ["the server's text", {}, ['没有权限 (toastText)']],
  ['a fixed warning', { failure: '提交失败', warn: true }, ['提交失败 (waring toastText)']],
  ['a text by the error', { failure: (error) => `错误${(error as { code: number }).code}` }, ['错误403 (toastText)']],
  ['nothing', { failure: '' }, []],
  ["a package's own toast", { toast: (message) => seen.push(`own ${message}`) }, ['own 没有权限']],
])('tells of a failure with %s', async (_, options, told) => {
  const tap = newTap(options);
  expect([await tap.run(refuse), tap.busy, seen]).toEqual([false, false, told]);
});

it('ends a loading service also when the work throws at once, with the options of this run', async () => {
  const tap = newTap({ overlay: { start: () => seen.push('start'), end: () => seen.push('end') }, failure: '失败' });
  const fail = () => JSON.parse('{');
  await tap.run(fail, { failure: '删除失败' });
  expect(seen).toEqual(['start', '删除失败 (toastText)', 'end']);
});
