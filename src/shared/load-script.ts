import { inTime } from './patience';

const loads = new Map<string, Promise<void>>();
/** Those that never came. A browser would have a second question wait for the first, so the next one differs. */
const lost = new Set<string>();

/**
 * Adds an outside script to the page, once for each address. A load that failed, or took too long, is tried again at the
 * next call. `id` is for scripts that others look for in the page.
 */
export function loadScript(address: string, id = ''): Promise<void> {
  let load = loads.get(address);
  if (!load) {
    const script = document.createElement('script');
    script.id = id;
    script.src = lost.has(address) ? `${address}${address.includes('?') ? '&' : '?'}again=${Date.now()}` : address;
    lost.add(address);
    const loaded = new Promise<void>((resolve, reject) => {
      script.addEventListener('load', () => resolve());
      script.addEventListener('error', () => {
        lost.delete(address);
        reject(new Error(`无法加载 ${address}`));
      });
    });
    load = inTime(loaded).catch((error) => {
      loads.delete(address);
      script.remove();
      throw error;
    });
    document.head.append(script);
    loads.set(address, load);
  }
  return load;
}
