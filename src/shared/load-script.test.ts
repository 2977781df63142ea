/*
 * Tests when a script element is added, shared or replaced. The tests dispatch the load and error
 * events themselves, so they decide how each request ends.
 */
import { loadScript } from './load-script';

describe('loadScript', () => {
  const scripts = () => [...document.querySelectorAll<HTMLScriptElement>('script[src="map.js"]')];

  it('adds a script once, and again after a failure', async () => {
    const failed = [loadScript('map.js'), loadScript('map.js')];
    expect(scripts()).toHaveLength(1);
    scripts()[0].dispatchEvent(new Event('error'));
    await expect(Promise.all(failed)).rejects.toThrow('map.js');

    // The failed element was removed and the error cleared the address from the requested ones, so
    // the new element has the plain address again.
    const loaded = loadScript('map.js');
    expect(scripts()).toHaveLength(1);
    scripts()[0].dispatchEvent(new Event('load'));
    await loaded;
    await loadScript('map.js');
    expect(scripts()).toHaveLength(1);
  });

  it('loads a script again if it has not defined what it should', async () => {
    // Matches the start only, because the second request has an extra parameter: the first one
    // ended without an error event, so its address still counts as requested.
    const added = () => [...document.querySelectorAll<HTMLScriptElement>('script[src^="cars.js"]')];
    // The first load finds nothing defined and fails, the second succeeds.
    const isThere = vi.fn().mockReturnValueOnce(false).mockReturnValue(true);
    const load = () => loadScript('cars.js', { isThere });
    const login = load();
    added()[0].dispatchEvent(new Event('load'));
    await expect(login).rejects.toThrow('cars.js');
    const loaded = load();
    added()[0].dispatchEvent(new Event('load'));
    await loaded;
    expect(isThere).toHaveBeenCalledTimes(2);
  });
});
