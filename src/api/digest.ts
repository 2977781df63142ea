import { md5, sha1 } from '@noble/hashes/legacy.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { settings } from '@settings';

const digests = { md5, sha1 };

/** The hash that the servers expect, in lower-case hexadecimal digits. */
export function digest(text: string): string {
  return bytesToHex(digests[settings.digest](utf8ToBytes(text)));
}
