import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { type Database, type Row } from '../core/database';
import { type Login, logins } from '../tables/logins';

/** Keeps who is signed in in a file, so that whoever works on the server doesn't have to sign in after each change. */
export function keepLogins(db: Database, file: string): void {
  const kept: Row<Login>[] = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : [];
  for (const { id, accountId, token, staffId } of kept) db.table(logins).create({ id, accountId, token, staffId });
  process.on('exit', () => writeFileSync(file, JSON.stringify(db.table(logins).find())));
}
