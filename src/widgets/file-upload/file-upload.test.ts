import { TestBed } from '@angular/core/testing';
import { API } from '@api/rpc/client';
import { Overlays } from '@app/navigation';
import { FileUploadComponent, type UploadResult } from './file-upload.component';

describe('upload of a picture', () => {
  const fetched = vi.fn<typeof fetch>();
  const results: UploadResult[] = [];

  /** Chooses a file in an element with these inputs, and waits for the upload's end. */
  async function upload(element = create({})) {
    const files = [new File(['…'], 'scan.bin')];
    const before = results.length;
    const chooser = element.nativeElement.querySelector('input');
    Object.defineProperty(chooser, 'files', { value: files, configurable: true });
    chooser.dispatchEvent(new Event('change'));
    await vi.waitFor(() => expect(results.length).toBe(before + 1));
    return results[before];
  }

  function create(inputs: object) {
    const fixture = TestBed.createComponent(FileUploadComponent);
    const done = (result: UploadResult) => results.push({ ...result, tempFiles: { ...result.tempFiles } });
    for (const [name, value] of Object.entries({ preview: false, done, ...inputs })) {
      fixture.componentRef.setInput(name, value);
    }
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
    API.setpath('./API');
  });

  it('goes to the address and into the form field that the page names', async () => {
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

  it('reports each end by itself, and keeps what the server said of earlier ones', async () => {
    const element = create({});
    const [first, second] = [
      { fileId: 'a', sign: 'x' },
      { fileId: 'b', sign: 'y' },
    ];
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
});
