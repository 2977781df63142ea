import { createHmac, randomBytes } from 'node:crypto';
import { type Database } from '../core/database';
import { files } from '../tables/files';

/** Milliseconds for which a temporary file can be viewed. */
const period = 30 * 60 * 1000;

const secret = randomBytes(32);

export const signatureOf = (fileId: string, expireTime: string | number): string =>
  createHmac('sha256', secret).update(`${fileId} ${expireTime}`).digest('hex');

/** Stores a temporary file. The app needs all three returned values to show the picture. */
export function storeFile(db: Database, picture: Blob) {
  const { id: fileId } = db.table(files).create({ picture, isKept: false });
  const expireTime = Date.now() + period;
  return { fileId, expireTime, sign: signatureOf(fileId, expireTime) };
}

/** For sample records. `drawing` is SVG text. */
export function keepDrawing(db: Database, id: string, drawing: string): void {
  db.table(files).create({ id, picture: new Blob([drawing], { type: 'image/svg+xml' }), isKept: true });
}

/** Makes a temporary file permanent. Call this when a record that refers to the file is saved. */
export function keepFile(db: Database, fileId: string): void {
  if (db.table(files).get(fileId)) db.table(files).update(fileId, { isKept: true });
}
