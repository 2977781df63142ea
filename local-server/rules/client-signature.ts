import { createHash, randomUUID } from 'node:crypto';

/** The secret with which a server signs its pages for WeChat and DingTalk. The real one comes from them. */
const ticket = 'sample-ticket';

export interface Signature {
  nonceStr: string;
  /** In seconds. */
  timestamp: number;
  signature: string;
}

/** Signs a page, so that the messaging client in which it is open lets it use the client's functions. */
export function signPage(url: string): Signature {
  const stamp = { nonceStr: randomUUID(), timestamp: Math.floor(Date.now() / 1000) };
  return { ...stamp, signature: signatureOf(url, stamp) };
}

/** The signature of an address. The client calculates the same one for the page that it shows, and compares them. */
export function signatureOf(url: string, { nonceStr, timestamp }: Omit<Signature, 'signature'>): string {
  const text = `jsapi_ticket=${ticket}&noncestr=${nonceStr}&timestamp=${timestamp}&url=${url}`;
  return createHash('sha1').update(text).digest('hex');
}
