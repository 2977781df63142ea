import { createHash, randomUUID } from 'node:crypto';

/** The secret that WeChat and DingTalk lend to a server, so that it can vouch for its pages. */
const ticket = 'sample-ticket';

export interface Signature {
  nonceStr: string;
  /** In seconds. */
  timestamp: number;
  signature: string;
}

/** Vouches for a page to the messaging client that shows it. */
export function signPage(url: string): Signature {
  const stamp = { nonceStr: randomUUID(), timestamp: Math.floor(Date.now() / 1000) };
  return { ...stamp, signature: signatureOf(url, stamp) };
}

/** The signature for an address. The client calculates the same for the one that it shows. */
export function signatureOf(url: string, { nonceStr, timestamp }: Omit<Signature, 'signature'>): string {
  const text = `jsapi_ticket=${ticket}&noncestr=${nonceStr}&timestamp=${timestamp}&url=${url}`;
  return createHash('sha1').update(text).digest('hex');
}
