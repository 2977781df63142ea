/// <reference types="zone.js" />
import { Work } from './work';

/** Milliseconds after which nobody waits for an answer any longer. */
export const patience = 20_000;

export const tooLate = () => new Error('连接超时，请重试');

/** Calls that once somebody has waited too long, unless they have left the page. Gives the end of the wait. */
export function afterPatience(giveUp: () => void): () => void {
  const zone = Zone.current;
  // What only waits keeps no page from being at rest.
  const end = () => Work.current?.place?.isGone || giveUp();
  const timer = Zone.root.run<ReturnType<typeof setTimeout>>(() => setTimeout(() => zone.run(end), patience));
  return () => clearTimeout(timer);
}
