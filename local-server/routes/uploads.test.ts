/*
 * Follows uploaded pictures over HTTP from the signed preview to the public address, and checks
 * which uploads are refused. The tests share one server, and upload sends its form with fetch, so
 * the status codes are those a client gets.
 */
import { TestApp } from '../testing/test-app';
import { testServer } from '../testing/test-server';

const png = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
  'base64',
);

const server = await testServer();

describe('uploaded pictures', () => {
  const upload = (content: BlobPart, query = 'type=avatar') => {
    const body = new FormData();
    // The type is always declared as image/png, so a refusal of other content must come from its
    // bytes.
    body.append('tmpFile', new Blob([content], { type: 'image/png' }), 'picture.png');
    return fetch(`${server.url}upload/ajax-upload-file?${query}`, { method: 'POST', body });
  };
  const statusOf = async (path: string) => (await fetch(server.url + path)).status;

  it('can only be seen by the person who uploaded them, until they are somebody’s avatar', async () => {
    const { fileId, expireTime, sign } = await (await upload(png)).json();
    const preview = `attachment/temp/${fileId}?expireTime=${expireTime}&sign=${sign}`;
    const shown = await fetch(server.url + preview);
    expect(shown.headers.get('content-type')).toBe('image/png');
    expect(Buffer.from(await shown.arrayBuffer())).toEqual(png);
    // The signature covers the expiry time: one unit more and the preview is forbidden.
    expect(await statusOf(preview.replace(String(expireTime), String(expireTime + 1)))).toBe(403);
    expect(await statusOf(`attachments/${fileId}`)).toBe(404);

    const app = await TestApp.connect(server, '13800000002');
    // Becoming an avatar moves the picture from one address to the other: the public one now works
    // and the preview is gone.
    await app.call('staff.updateStaff', { id: server.signIn('13800000002').staffId, avatar: fileId });
    app.close();
    expect(await statusOf(`attachments/${fileId}`)).toBe(200);
    expect(await statusOf(preview)).toBe(404);
  });

  it("are refused if they aren't pictures, are too large, or come with an invalid login", async () => {
    // The second upload starts with a valid picture, so its size is the reason for the 413.
    // Promise.all keeps the order, which ties each status to its upload.
    const refusals = [
      upload('<script>'),
      upload(Buffer.concat([png, Buffer.alloc(10 * 1024 * 1024)])),
      upload(png, 'type=image&auth=guessed'),
    ];
    expect((await Promise.all(refusals)).map(({ status }) => status)).toEqual([415, 413, 401]);
  });
});
