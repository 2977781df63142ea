import { newLoginCheck } from './work';

/**
 * Keeps late answers from replacing newer ones, for search fields, dates, letters and the like.
 *
 *     private readonly search = latest();
 *     find(text: string) {
 *       return this.search(() => this.places.query(text), (hits) => (this.hits = hits));
 *     }
 *
 * `show` runs only if no newer load has started meanwhile, and the same person still uses the app. Resolves with whether it ran; rejects only
 * with the failure of the newest load.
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
