import { table } from '../core/database';

/** An uploaded picture, temporary until a record with its id is saved. */
export interface StoredFile {
  picture: Blob;
  isKept: boolean;
}

export const files = table<StoredFile>('StoredFile');
