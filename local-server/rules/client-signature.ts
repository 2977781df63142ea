import { createHash, randomUUID } from 'node:crypto';

/** The secret for signing pages for WeChat and DingTalk. Real servers get it from these platforms. */
const ticket = 'sample-ticket';

export interface Signature {
  nonceStr: string;
  /** In seconds. */
  timestamp: number;
  signature: string;
}

/** Without a valid signature, a messaging client doesn't let the page use the client's functions. */
export function signPage(url: string): Signature {
  const stamp = { nonceStr: randomUUID(), timestamp: Math.floor(Date.now() / 1000) };
  return { ...stamp, signature: signatureOf(url, stamp) };
}

/** The messaging client also calculates this signature, and compares both signatures. */
export function signatureOf(url: string, { nonceStr, timestamp }: Omit<Signature, 'signature'>): string {
  const text = `jsapi_ticket=${ticket}&noncestr=${nonceStr}&timestamp=${timestamp}&url=${url}`;
  return createHash('sha1').update(text).digest('hex');
}
