import { TestBed } from '@angular/core/testing';
import { ModalRef, PAGE_PARAMS } from '@app/navigation';
import { settings } from '@settings';
import { type Environment, type Side } from './environment';
import { SwitchConfigSelectPage } from './switch-config-select.page';

function open(selected: Environment, key: Side = 'api') {
  const close = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      { provide: ModalRef, useValue: { close } },
      { provide: PAGE_PARAMS, useValue: { list: [], selected, tester: true, key } },
    ],
  });
  return { page: TestBed.runInInjectionContext(() => new SwitchConfigSelectPage()), close };
}

it.each([
  ['api', `${settings.testerServer}/tester/12/zid-arerad`],
  ['update', `${settings.testerServer}/tester/12/web-chengfan-v1/`],
] as const)('gives a tester the %s of their own', (key, address) => {
  const { page } = open({ name: '正式', [key]: '.' }, key);
  page.selectTester();
  page.changeTester();
  expect(page.selected).toEqual({ name: 'tester-', id: '' });
  page.selected.id = '12';
  page.changeTester();
  expect(page.selected).toEqual({ name: 'tester-12', id: '12', [key]: address });
});

it('keeps the typed text after another tap on the field, and the old selection after cancelling', () => {
  const former = { name: 'tester-12', api: 'x' };
  const { page, close } = open(former);
  expect(page.selected.id).toBe('12');
  page.selected.id = '13';
  page.changeTester();
  page.selectTester();
  expect(page.selected.id).toBe('13');
  page.cancel();
  expect([close.mock.calls, former]).toEqual([[[]], { name: 'tester-12', api: 'x' }]);
});
