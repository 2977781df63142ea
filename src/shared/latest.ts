import { newLoginCheck } from './work';

/**
 * Ignores late answers when a newer load has started, for example in search fields and date pickers.
 *
 *     private readonly search = latest();
 *     find(text: string) {
 *       return this.search(() => this.places.query(text), (hits) => (this.hits = hits));
 *     }
 *
 * `show` is only called if no newer load has started and the login is still the same. The promise resolves with true if
 * `show` was called, and otherwise with false. It only rejects if the newest load fails.
 */
export function latest(): <T>(load: () => Promise<T>, show: (answer: T) => void) => Promise<boolean> {
  let newest = 0;
  return async (load, show) => {
    const turn = ++newest;
    const checkLogin = newLoginCheck();
    try {
      const answer = await load();
      checkLogin();
      if (turn === newest) show(answer);
    } catch (error) {
      if (turn === newest) throw error;
    }
    return turn === newest;
  };
}
