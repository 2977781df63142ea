import { TestBed } from '@angular/core/testing';
import { APIClient } from '@api/rpc/api-client';
import { getSession } from '@api/rpc/client';
import { type AnyPageHandle, PageStack } from '@app/navigation';
import { tabIndexPage } from '@pages/home/pages';
import { loginPage } from '@pages/login/pages';
import { SplashPage } from './splash.page';

let opened: AnyPageHandle[];
let refused: AnyPageHandle[];

function open(): SplashPage {
  const setRoot = async (page: AnyPageHandle) => {
    opened.push(page);
    return !refused.includes(page);
  };
  TestBed.configureTestingModule({ providers: [{ provide: PageStack, useValue: { setRoot } }] });
  return TestBed.createComponent(SplashPage).componentInstance;
}

async function answer(event: 'CONNECT_SUCCESS' | 'CONNECT_FAILED'): Promise<void> {
  document.dispatchEvent(new Event(event));
  await vi.advanceTimersByTimeAsync(0);
}

beforeEach(() => {
  vi.useFakeTimers();
  opened = [];
  refused = [];
});
afterEach(async () => {
  // These events remove the listeners that the page has left behind.
  refused = [];
  await answer('CONNECT_SUCCESS');
  await answer('CONNECT_FAILED');
  Object.assign(getSession(), { accountId: undefined });
  vi.restoreAllMocks();
  vi.useRealTimers();
});

it('opens the login page if the login is refused, and the first page if the login is accepted later', async () => {
  open();
  await answer('CONNECT_FAILED');
  await answer('CONNECT_FAILED');
  await vi.advanceTimersByTimeAsync(10_000);
  expect(opened).toEqual([loginPage]);
  await answer('CONNECT_SUCCESS');
  await answer('CONNECT_SUCCESS');
  expect(opened).toEqual([loginPage, tabIndexPage]);
});

it.each([
  ['opens the first page', [], [tabIndexPage]],
  ['opens the login page if the first page refuses', [tabIndexPage], [tabIndexPage, loginPage]],
])('%s if no answer arrives within seven seconds', async (_, refusing, expected) => {
  refused = refusing;
  open();
  await vi.advanceTimersByTimeAsync(6999);
  expect(opened).toEqual([]);
  await vi.advanceTimersByTimeAsync(1);
  expect(opened).toEqual(expected);
});

it.each([
  [true, tabIndexPage],
  [false, loginPage],
])('opens a page at once if the server has already answered (accepted: %o)', async (isAccepted, page) => {
  Object.assign(getSession(), { accountId: 'a1' });
  vi.spyOn(APIClient.prototype, 'isLoginAccepted', 'get').mockReturnValue(isAccepted);
  open();
  await vi.advanceTimersByTimeAsync(0);
  expect(opened).toEqual([page]);
});

it('shows the slogan letter by letter', async () => {
  const page = open();
  await vi.advanceTimersByTimeAsync(2030);
  expect(page.arrnum).toEqual([]);
  await vi.advanceTimersByTimeAsync(10);
  expect(page.arrnum).toEqual([0]);
  await vi.advanceTimersByTimeAsync(1000);
  expect(page.arrnum).toHaveLength(13);
});
