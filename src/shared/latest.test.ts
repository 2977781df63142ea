/*
 * Tests overlapping loads by settling their promises by hand, in another order than they were
 * started.
 */
import { latest } from './latest';

describe('latest', () => {
  it('shows only the answer to the newest load, and rejects only if the newest load fails', async () => {
    const run = latest();
    const shown: string[] = [];
    // Each load starts within the call to `run`, so the index here is the order of the calls.
    const pending: { resolve: (text: string) => void; reject: (error: Error) => void }[] = [];
    const load = () =>
      run(
        () => new Promise<string>((resolve, reject) => pending.push({ resolve, reject })),
        (text) => shown.push(text),
      );
    const [first, second, third] = [load(), load(), load()];
    pending[2].resolve('newest');
    expect(await third).toBe(true);
    pending[0].resolve('late');
    // An outdated failure must not reject: this load resolves with false, like the outdated answer
    // before it.
    pending[1].reject(new Error('late'));
    expect(await Promise.all([first, second])).toEqual([false, false]);
    expect(shown).toEqual(['newest']);

    const failing = load();
    pending[3].reject(new Error('offline'));
    await expect(failing).rejects.toThrow('offline');
  });
});
