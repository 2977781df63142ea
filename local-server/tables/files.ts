import { table } from '../core/database';

/** An uploaded picture. It is temporary until a record that names it is saved. */
export interface StoredFile {
  picture: Blob;
  isKept: boolean;
}

export const files = table<StoredFile>('StoredFile');
