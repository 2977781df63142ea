/*
 * Runs the upload component against a stubbed `fetch` and checks which requests it sends and which
 * results reach `done`. `create` renders it without the preview and collects its results in the
 * shared array `results`. `choose` fakes the choice of a file, and `upload` adds waiting for the
 * result. As `results` isn't emptied between tests, `upload` counts from its current length.
 */
import { TestBed } from '@angular/core/testing';
import { API } from '@api/rpc/client';
import { Overlays } from '@app/navigation';
import { FileUploadComponent, type UploadResult } from './file-upload.component';

describe('upload of a picture', () => {
  const fetched = vi.fn<typeof fetch>();
  const results: UploadResult[] = [];

  function choose(element: ReturnType<typeof create>, name = 'scan.bin') {
    const chooser = element.nativeElement.querySelector('input');
    // An own property hides the browser's `files`. It must be configurable, or a second choice on
    // the same element would throw. The file has no type, so the component uploads it without
    // trying to scale it.
    Object.defineProperty(chooser, 'files', { value: [new File(['…'], name)], configurable: true });
    chooser.dispatchEvent(new Event('change'));
  }

  async function upload(element = create({})) {
    const before = results.length;
    choose(element);
    await vi.waitFor(() => expect(results.length).toBe(before + 1));
    return results[before];
  }

  function create(inputs: object) {
    const fixture = TestBed.createComponent(FileUploadComponent);
    // The component passes the same `tempFiles` object with each result and adds to it later, so a
    // stored result needs its own copy.
    const done = (result: UploadResult) => results.push({ ...result, tempFiles: { ...result.tempFiles } });
    for (const [name, value] of Object.entries({ preview: false, done, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
    // The first change detection runs `ngOnInit`, which reads `url` only once, so the inputs must
    // be set before.
    fixture.detectChanges();
    return fixture;
  }

  beforeEach(() => {
    TestBed.overrideProvider(Overlays, { useValue: {} });
    vi.stubGlobal('fetch', fetched);
    vi.spyOn(console, 'warn').mockImplementation(() => {});
    API.setpath('https://api.example.com/proj/API');
  });
  afterEach(() => {
    vi.unstubAllGlobals();
    vi.restoreAllMocks();
    API.setpath('./API');
  });

  it('uses the address and the form field that the page has set', async () => {
    fetched.mockImplementation(async () => Response.json({ fileId: 'a' }));
    await upload();
    await upload(create({ url: '/upload/ajax-upload-file?type=avatar', name: 'picture' }));
    await upload(create({ url: 'https://files.example.com/upload' }));
    expect(fetched.mock.calls.map(([address, request]) => [address, ...(request!.body as FormData).keys()])).toEqual([
      ['https://api.example.com/proj/zid-arerad/upload/ajax-upload-file?type=image', 'tmpFile'],
      ['https://api.example.com/upload/ajax-upload-file?type=avatar', 'picture'],
      ['https://files.example.com/upload', 'tmpFile'],
    ]);
  });

  it("calls `done` for each upload, with the server's answers to all earlier ones", async () => {
    const element = create({});
    const [first, second] = [
      { fileId: 'a', sign: 'x' },
      { fileId: 'b', sign: 'y' },
    ];
    // The second answer has an id, but its status 500 makes it a failure, so `c` must not show up
    // in `tempFiles`. The fourth succeeds without an id and fails as well.
    fetched
      .mockResolvedValueOnce(Response.json(first))
      .mockResolvedValueOnce(Response.json({ fileId: 'c' }, { status: 500 }))
      .mockRejectedValueOnce(new TypeError('offline'))
      .mockResolvedValueOnce(Response.json({}))
      .mockResolvedValueOnce(Response.json(second));
    expect(await upload(element)).toEqual({ ret: 0, fileId: ['a'], tempFiles: { a: first } });
    for (let failure = 0; failure < 3; failure++) {
      expect(await upload(element)).toEqual({ ret: 1, errMsg: '上传失败', fileId: [], tempFiles: { a: first } });
    }
    expect(await upload(element)).toEqual({ ret: 0, fileId: ['b'], tempFiles: { a: first, b: second } });
  });

  /** Holds all uploads. The returned function takes a picture's name, and answers the upload of this picture. */
  function holdUploads() {
    const ends: Record<string, (answer: Response) => void> = {};
    fetched.mockClear();
    fetched.mockImplementation((_, request) => {
      const picture = (request!.body as FormData).get('tmpFile') as File;
      return new Promise((resolve, reject) => {
        ends[picture.name] = resolve;
        // The stub must react to the signal itself. Once aborted, the promise is settled, and a
        // later answer has no effect.
        request!.signal!.addEventListener('abort', () => reject(new DOMException('', 'AbortError')));
      });
    });
    return async (name: string, status = 200) => {
      await vi.waitFor(() => expect(ends[name]).toBeDefined());
      ends[name](Response.json({ fileId: name }, { status }));
    };
  }

  it.each([
    ['is uploaded', 200, ['b']],
    ['fails', 500, []],
    ['never ends', undefined, []],
  ])('is cancelled when the user chooses another picture, even if that one %s', async (_, status, expected) => {
    const end = holdUploads();
    const timeout = new AbortController();
    // Replaces the timer of one minute with a signal that the test aborts by hand. This ends `b`
    // in the third case; in the others, `b` already has its answer.
    vi.spyOn(AbortSignal, 'timeout').mockReturnValue(timeout.signal);
    results.length = 0;
    // The user has left the page and opened it again.
    const [left, opened] = [create({ url: '/avatar' }), create({ url: '/avatar' })];
    choose(left, 'a');
    // `a` must have been sent before `b` cancels it, or `end('a')` would wait in vain for its
    // request.
    await vi.waitFor(() => expect(fetched).toHaveBeenCalled());
    choose(opened, 'b');
    await vi.waitFor(() => expect(left.componentInstance['uploads'].size).toBe(0));
    if (status) await end('b', status);
    await end('a');
    timeout.abort();
    await vi.waitFor(() => expect(opened.componentInstance['uploads'].size).toBe(0));
    expect(results.map(({ fileId }) => fileId)).toEqual([expected]);
  });

  it('waits until the page has saved a picture before the next one, unless it accepts several', async () => {
    const end = holdUploads();
    const heard: string[] = [];
    let saved!: () => void;
    const done = ({ fileId: [id] }: UploadResult) => {
      // Stays pending until `saved()` is called, like a page that is still saving the picture.
      heard.push(id);
      return new Promise<void>((resolve) => (saved = resolve));
    };
    const avatar = create({ done });
    choose(avatar, 'a');
    await end('a');
    await vi.waitFor(() => expect(heard).toEqual(['a']));
    // `b` and `c` are answered while the page is still busy with `a`. Choosing `c` cancels `b`, so
    // after `saved()` only `c` is reported.
    for (const name of ['b', 'c']) {
      choose(avatar, name);
      await end(name);
    }
    saved();
    await vi.waitFor(() => expect(heard).toEqual(['a', 'c']));

    const report = create({ done, several: true });
    // With `several`, the results come in the order of the answers, although no earlier `done`
    // promise but the first has resolved.
    for (const name of ['d', 'e']) choose(report, name);
    for (const name of ['e', 'd']) await end(name);
    await vi.waitFor(() => expect(heard).toEqual(['a', 'c', 'e', 'd']));
  });
});
