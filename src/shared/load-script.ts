const loads = new Map<string, Promise<void>>();

/** Adds an outside script to the page, once for each address. A load that failed is tried again at the next call. */
export function loadScript(address: string): Promise<void> {
  let load = loads.get(address);
  if (!load) {
    load = new Promise((resolve, reject) => {
      const script = document.createElement('script');
      script.src = address;
      script.onload = () => resolve();
      script.onerror = () => {
        loads.delete(address);
        script.remove();
        reject(new Error(`无法加载 ${address}`));
      };
      document.head.append(script);
    });
    loads.set(address, load);
  }
  return load;
}
