/*
 * Checks where the configuration is loaded from and how it is merged with the stored copy. A fake
 * `XMLHttpRequest` serves the texts in `files`, and `load` puts a text into storage, starts
 * `$reload` and awaits the renewed `$ready`. `C` is a single object shared by the tests, so its
 * loaded keys are removed before each one.
 */
import { C } from './config';

/** The texts of the files by address. All other addresses are unreachable. */
let files: Record<string, string | undefined>;

class FakeRequest extends EventTarget {
  /**
   * Stays 0 for an unreachable address. `ownFile` accepts that status, so it is the lack of a JSON
   * object that leads to the next folder.
   */
  status = 0;
  responseText = '';
  private address = '';

  open(_method: string, address: URL) {
    this.address = address.href;
  }

  send() {
    const text = files[this.address];
    if (text !== undefined) [this.status, this.responseText] = [text === 'missing' ? 404 : 200, text];
    queueMicrotask(() => this.dispatchEvent(new Event('loadend')));
  }
}

const beside = new URL('config.json', document.baseURI).href;
const stored = () => JSON.parse(localStorage.getItem('config.json') ?? 'null');

async function load(storedText?: string) {
  if (storedText !== undefined) localStorage.setItem('config.json', storedText);
  C.$reload();
  await C.$ready;
}

describe('C', () => {
  beforeEach(() => {
    localStorage.clear();
    files = {};
    vi.stubGlobal('XMLHttpRequest', FakeRequest);
    for (const key of Object.keys(C)) if (!key.startsWith('$')) delete C[key as 'api'];
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    // `$reload` keeps an address that is already set, so a leftover would add a source to later
    // tests.
    delete window.bundle_url;
  });

  it('loads and stores the file beside the page on the first start', async () => {
    files[beside] = '{"ver":"1","api":"https://a.test","UI":[]}';
    await load();
    expect(C).toMatchObject({ ver: '1', api: 'https://a.test', UI: [] });
    expect(stored()).toEqual(C.$config);
    expect(stored()).toEqual({ ver: '1', api: 'https://a.test', UI: [] });
  });

  // `debug` stays false because only undefined and object values are replaced. The stored `name`
  // is null, whose `typeof` is `object`, so it is replaced like the lists.
  it('keeps stored plain values, but takes the version, lists and null values from the file', async () => {
    files[beside] = '{"ver":"2","api":"https://a.test","debug":true,"UI":[1],"name":"正式","API":[2]}';
    await load('{"ver":"1","api":"https://mine.test","debug":false,"UI":[0],"name":null,"tester":true}');
    expect(stored()).toEqual({
      ver: '2',
      api: 'https://mine.test',
      debug: false,
      UI: [1],
      name: '正式',
      tester: true,
      API: [2],
    });
  });

  // Without the slash, `app` counts as a file name and is dropped when the address is resolved.
  it.each([
    ['a folder', 'https://web.test/app/', 'https://web.test/app/config.json'],
    ['an address without a slash at its end', 'https://web.test/app', 'https://web.test/config.json'],
  ])('loads the file from the update address first: %s', async (_, update, source) => {
    files[source] = '{"from":"update"}';
    files[beside] = '{"from":"page"}';
    await load(JSON.stringify({ update }));
    expect(stored()).toEqual({ update, from: 'update' });
  });

  it('tries the files on the phone, and then those beside the page, if a file is missing or no JSON object', async () => {
    window.bundle_url = 'file:///android_asset/www/';
    files['https://web.test/config.json'] = '<html>';
    files['file:///android_asset/www/config.json'] = '{"from":"phone"}';
    files[beside] = '{"from":"page"}';
    await load('{"update":"https://web.test"}');
    expect(stored()).toMatchObject({ from: 'phone' });

    files['file:///android_asset/www/config.json'] = 'missing';
    // Stores the text again, because the first load has saved `from` as `phone`, and a stored text
    // wins over the file.
    await load('{"update":"https://web.test"}');
    expect(stored()).toMatchObject({ from: 'page' });
  });

  // The last text is a proper object, but its `update` can't be parsed as an address, so `ownFile`
  // gives undefined and the next folder is tried.
  it.each(['null', '5', '[1]', 'no JSON', '{"update":"http://"}'])('starts with %s as stored text', async (text) => {
    vi.spyOn(console, 'error').mockImplementation(() => {});
    files[beside] = '{"api":"https://a.test"}';
    await load(text);
    expect(C.api).toBe('https://a.test');
    expect(stored().api).toBe('https://a.test');
  });

  it('is ready, and stores an empty object, if no file can be loaded', async () => {
    await load();
    expect(localStorage.getItem('config.json')).toBe('{}');
    expect(Object.keys(C).sort()).toEqual(['$config', '$ready', '$reload']);
  });
});
