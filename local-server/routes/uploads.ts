import { type Context } from '../access/context';
import { open, type Routes } from '../access/operations';
import { type HttpRequest } from '../core/router';
import { loginOfText } from '../access/logins';
import { signatureOf, storeFile } from '../rules/files';
import { files, type StoredFile } from '../tables/files';

const largest = 10 * 1024 * 1024;

/** The first bytes of a picture file, by type. */
const beginnings = { 'image/png': '89504e470d0a1a0a', 'image/jpeg': 'ffd8ff', 'image/gif': '47494638' };

const refuse = (status: number, msg: string) => Response.json({ code: -status, msg }, { status });

/** The picture can be in any form field. If the address has the parameter `auth`, this login must be valid. */
async function upload({ db }: Context, { query, headers, body }: HttpRequest<Buffer<ArrayBuffer>>): Promise<Response> {
  const auth = query.get('auth');
  if (auth !== null && !loginOfText(db, auth)) return refuse(401, '登录已失效，请重新登录');
  const sent = new Response(body, { headers: { 'Content-Type': String(headers['content-type']) } });
  const form = await sent.formData().catch(() => undefined);
  const file = form && [...form.values()].find((part) => typeof part !== 'string');
  if (!file) return refuse(400, '没有收到文件');
  if (file.size > largest) return refuse(413, '图片不能超过10MB');

  const bytes = Buffer.from(await file.arrayBuffer());
  const type = Object.entries(beginnings).find(([, start]) => bytes.toString('hex', 0, 8).startsWith(start))?.[0];
  if (!type) return refuse(415, '仅支持PNG、JPG和GIF图片');
  return Response.json(storeFile(db, new Blob([bytes], { type })));
}

const show = (file: StoredFile | undefined) => (file ? new Response(file.picture) : refuse(404, '文件不存在'));

export default {
  'POST /upload/ajax-upload-file': open(upload),
  'POST /proj/zid-arerad/upload/ajax-upload-file': open(upload),

  /** A temporary picture. The upload has returned the expiry time and the signature. */
  'GET /attachment/temp/:id': open(({ db }, { params: { id }, query }) => {
    const expireTime = query.get('expireTime') ?? '';
    if (query.get('sign') !== signatureOf(id, expireTime)) return refuse(403, '无权查看');
    return show(Number(expireTime) > Date.now() ? db.table(files).first({ id, isKept: false }) : undefined);
  }),

  /** A picture that belongs to a saved record, such as an avatar. */
  'GET /attachments/:id': open(({ db }, { params: { id } }) => show(db.table(files).first({ id, isKept: true }))),
} satisfies Routes;
