import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { type Database, type Row } from '../core/database';
import { type Login, logins } from '../tables/logins';

/** Stores the logins in a file, so developers stay signed in when the server restarts. */
export function keepLogins(db: Database, file: string): void {
  const kept: Row<Login>[] = existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')) : [];
  for (const { id, accountId, token, staffId } of kept) db.table(logins).create({ id, accountId, token, staffId });
  process.on('exit', () => writeFileSync(file, JSON.stringify(db.table(logins).find())));
}
