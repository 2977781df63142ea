import { createHmac, randomBytes } from 'node:crypto';
import { type Database } from '../core/database';
import { files } from '../tables/files';

/** How long a temporary file can be looked at, in milliseconds. */
const period = 30 * 60 * 1000;

const secret = randomBytes(32);

export const signatureOf = (fileId: string, expireTime: string | number): string =>
  createHmac('sha256', secret).update(`${fileId} ${expireTime}`).digest('hex');

/** What the app gets to know of a file that it has uploaded: with all three it can show it. */
export function storeFile(db: Database, picture: Blob) {
  const { id: fileId } = db.table(files).create({ picture, isKept: false });
  const expireTime = Date.now() + period;
  return { fileId, expireTime, sign: signatureOf(fileId, expireTime) };
}

/** The picture of a sample record, from its SVG text. */
export function keepDrawing(db: Database, id: string, drawing: string): void {
  db.table(files).create({ id, picture: new Blob([drawing], { type: 'image/svg+xml' }), isKept: true });
}

/** Makes a temporary file one that stays, when a record that names it is saved. */
export function keepFile(db: Database, fileId: string): void {
  if (db.table(files).get(fileId)) db.table(files).update(fileId, { isKept: true });
}
