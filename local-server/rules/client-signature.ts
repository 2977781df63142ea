import { createHash, randomUUID } from 'node:crypto';

/** The secret with which a server signs its pages for WeChat and DingTalk. Real servers get it from these platforms. */
const ticket = 'sample-ticket';

export interface Signature {
  nonceStr: string;
  /** In seconds. */
  timestamp: number;
  signature: string;
}

/** Signs a page. Without a valid signature, the messaging client doesn't let the page use its functions. */
export function signPage(url: string): Signature {
  const stamp = { nonceStr: randomUUID(), timestamp: Math.floor(Date.now() / 1000) };
  return { ...stamp, signature: signatureOf(url, stamp) };
}

/** The signature of a page's address. The messaging client calculates it, too, and compares both. */
export function signatureOf(url: string, { nonceStr, timestamp }: Omit<Signature, 'signature'>): string {
  const text = `jsapi_ticket=${ticket}&noncestr=${nonceStr}&timestamp=${timestamp}&url=${url}`;
  return createHash('sha1').update(text).digest('hex');
}
