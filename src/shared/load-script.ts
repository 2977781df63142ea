const loads = new Map<string, Promise<void>>();

/**
 * Adds an outside script to the page, once for each address. A load that failed is tried again at the next call.
 * `id` is for scripts that others look for in the page.
 */
export function loadScript(address: string, id = ''): Promise<void> {
  let load = loads.get(address);
  if (!load) {
    load = new Promise((resolve, reject) => {
      const script = document.createElement('script');
      script.id = id;
      script.src = address;
      script.addEventListener('load', () => resolve());
      script.addEventListener('error', () => {
        loads.delete(address);
        script.remove();
        reject(new Error(`无法加载 ${address}`));
      });
      document.head.append(script);
    });
    loads.set(address, load);
  }
  return load;
}
