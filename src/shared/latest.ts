import { newLoginCheck } from './work';

/**
 * Ignores the answer to a load if a newer load has started, for example in a search field:
 *
 *     private readonly search = latest();
 *     find(text: string) {
 *       return this.search(() => this.places.query(text), (hits) => (this.hits = hits));
 *     }
 *
 * `show` is only called for the newest load. Then the promise resolves with true, otherwise with false. Only the newest
 * load rejects: if it fails, or if the login has ended meanwhile.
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
