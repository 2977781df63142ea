import { withTimeout } from './timeouts';

const loads = new Map<string, Promise<void>>();
/**
 * Addresses that were requested before, except after an error. The next request gets an extra parameter, because the
 * browser would otherwise wait for the first answer, which may never arrive.
 */
const requested = new Set<string>();

interface ScriptOptions {
  /** For scripts that look for their own element. */
  id?: string;
  /**
   * Whether the script has defined its objects. A public network may answer with its login page in place of the script.
   */
  isThere?: () => unknown;
}

/** Adds the script to the page once for each address. After a failure or a timeout, the next call tries again. */
export function loadScript(address: string, { id = '', isThere = () => true }: ScriptOptions = {}): Promise<void> {
  let load = loads.get(address);
  if (!load) {
    const script = document.createElement('script');
    script.id = id;
    script.src = requested.has(address) ? `${address}${address.includes('?') ? '&' : '?'}again=${Date.now()}` : address;
    requested.add(address);
    const failure = () => new Error(`无法加载 ${address}`);
    const loaded = new Promise<void>((resolve, reject) => {
      script.addEventListener('load', () => resolve());
      script.addEventListener('error', () => {
        requested.delete(address);
        reject(failure());
      });
    });
    const used = async () => {
      await loaded;
      if (!(await isThere())) throw failure();
    };
    load = withTimeout(used()).catch((error) => {
      loads.delete(address);
      script.remove();
      throw error;
    });
    document.head.append(script);
    loads.set(address, load);
  }
  return load;
}
