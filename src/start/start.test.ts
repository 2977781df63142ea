/*
 * Calls the app's start-up functions and checks what they leave behind in `window`, in storage and
 * in the page. The functions read the address, the user agent or an argument, so the tests prepare
 * these first. `window` and `document` are shared between the tests, and listeners on `document`
 * stay registered, so a test has to remove what would disturb a later one.
 */
import { recordDingTalkCompany } from './dingtalk';
import { markMissingPictures } from './missing-pictures';
import { startPageTracker } from './page-tracker';
import { readNumbersPlainly } from './plain-numbers';
import { keepSystemFile } from './system-file';

describe('the DingTalk client', () => {
  const onPhone = 'Mozilla/5.0 (iPhone) AliApp(DingTalk/4.5.0)';
  const onComputer = 'Mozilla/5.0 (Macintosh) DingTalk/4.5.0';

  const open = (userAgent: string, address: string) => {
    vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(userAgent);
    history.replaceState(null, '', address);
    recordDingTalkCompany();
  };

  beforeEach(() => {
    localStorage.clear();
    localStorage.setItem('auth_data', '{}');
    sessionStorage.setItem('cur_staff', '{}');
    localStorage.setItem('ddtalk_corp_id', 'old');
  });
  afterEach(() => {
    vi.restoreAllMocks();
    history.replaceState(null, '', '/');
    delete window.ddtalk;
  });

  it.each([
    ['another company', '/?corpid=new_1&x=2#/login', 'new_1', null],
    ['the same company', '/#/login?corpid=old', 'old', '{}'],
    ['no company', '/', 'old', '{}'],
  ])('opens the app for %s', (_, address, company, login) => {
    open(onPhone, address);
    expect(window.ddtalk?.getCorpid()).toBe(company);
    // Both login entries share one fate: with `new_1` in place of `old` they are gone, otherwise
    // they are still `{}`.
    expect([localStorage.getItem('auth_data'), sessionStorage.getItem('cur_staff')]).toEqual([login, login]);
  });

  it('says once on a computer that it signs nobody in there', () => {
    const alert = vi.spyOn(window, 'alert').mockImplementation(() => {});
    open(onComputer, '/?corpid=new');
    open(onComputer, '/?corpid=new');
    expect(alert).toHaveBeenCalledTimes(1);
    expect([window.ddtalk, localStorage.getItem('ddtalk_corp_id')]).toEqual([undefined, 'old']);
  });

  it('is no other browser', () => {
    open('Mozilla/5.0 (iPhone) Safari', '/?corpid=new');
    expect([window.ddtalk, localStorage.getItem('ddtalk_corp_id')]).toEqual([undefined, 'old']);
  });
});

it('answers whoever counts something when the analytics script cannot be had', () => {
  startPageTracker({ script: 'https://tracker.example/t.js', appKey: 'key' });
  const { pageTracker } = window;
  const done = vi.fn();
  pageTracker?.track('opened', done);
  expect(pageTracker?.queue).toEqual([
    ['init', 'key', { visualizer: true }],
    ['track', 'opened', done],
  ]);
  // The script's failure is triggered by hand. The handler replaces `track` in the same object, so
  // the `pageTracker` read above now calls back at once. The queued `done` never runs, so one call
  // is expected, not two.
  document.querySelector('script[src*=tracker]')?.dispatchEvent(new Event('error'));
  pageTracker?.track('opened', done);
  expect(done).toHaveBeenCalledTimes(1);
});

it.each([
  ['file:///android_asset/www/index.html', true],
  ['file:///var/containers/Application/1/www/index.html', true],
  ['file:///android_asset/Application/index.html', false],
])('keeps the constructor of files at %s: %s', (address, kept) => {
  // The previous case may have set it, and the last case expects undefined.
  delete window.SystemFile;
  keepSystemFile(address);
  expect(window.SystemFile).toBe(kept ? File : undefined);
});

it('marks a picture that can not be had, until another one has come in its place', () => {
  markMissingPictures();
  const picture = document.body.appendChild(new Image());
  const marks = ['error', 'load'].map((type) => {
    picture.dispatchEvent(new Event(type));
    return picture.matches('[data-missing]');
  });
  expect(marks).toEqual([true, false]);
  picture.remove();
});

it.each([
  ['an amount', 'inputmode=decimal', '12.5'],
  ['a telephone number', 'type=tel', '12.5'],
  ['prose', 'placeholder=备注', '１２．５'],
  ['a password', 'spellcheck=false autocomplete=current-password', '１２．５'],
])('takes full-width digits in a field for %s as they are meant', (_, attributes, expected) => {
  // Each case adds further listeners to `document`. They don't disturb each other, because the
  // first one leaves 12.5 and the others then find nothing to change.
  readNumbersPlainly();
  document.body.innerHTML = `<input ${attributes}>`;
  const field = document.querySelector('input')!;
  let heard = '';
  // The listeners on `document` run in the capture phase, so this one already reads the converted
  // text.
  field.addEventListener('input', () => (heard = field.value));
  const type = (event: Event) => {
    field.value = '１２．５';
    field.dispatchEvent(event);
    return heard;
  };
  expect(type(new InputEvent('input', { bubbles: true }))).toBe(expected);
  // While the keyboard is composing text, the field stays unchanged.
  expect(type(new InputEvent('input', { bubbles: true, isComposing: true }))).toBe('１２．５');
  // The field listens only to `input`, so `heard` changes here only through the extra event sent
  // after the conversion. For prose nothing is sent, and `heard` keeps １２．５ from the step before.
  expect(type(new CompositionEvent('compositionend', { bubbles: true }))).toBe(expected);
  document.body.innerHTML = '';
});
