import { inTime } from './patience';

const loads = new Map<string, Promise<void>>();
/** Scripts that never came. A browser would have a second question wait for the first, so the next one differs. */
const lost = new Set<string>();

interface ScriptOptions {
  /** For scripts that others look for in the page. */
  id?: string;
  /** Whether all is there that it brings. A network that wants a login of its own sends its page in place of a script. */
  isThere?: () => unknown;
}

/**
 * Adds an outside script to the page, once for each address. A load that failed, or took too long, is tried again at the
 * next call.
 */
export function loadScript(address: string, { id = '', isThere = () => true }: ScriptOptions = {}): Promise<void> {
  let load = loads.get(address);
  if (!load) {
    const script = document.createElement('script');
    script.id = id;
    script.src = lost.has(address) ? `${address}${address.includes('?') ? '&' : '?'}again=${Date.now()}` : address;
    lost.add(address);
    const failure = () => new Error(`无法加载 ${address}`);
    const loaded = new Promise<void>((resolve, reject) => {
      script.addEventListener('load', () => resolve());
      script.addEventListener('error', () => {
        lost.delete(address);
        reject(failure());
      });
    });
    const used = async () => {
      await loaded;
      if (!(await isThere())) throw failure();
    };
    load = inTime(used()).catch((error) => {
      loads.delete(address);
      script.remove();
      throw error;
    });
    document.head.append(script);
    loads.set(address, load);
  }
  return load;
}
