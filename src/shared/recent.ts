/** Puts the new choice first, without duplicates, and drops the oldest choices. */
export function withRecent<T extends { id: string | number }>(recent: readonly T[], choice: T, most = 5): T[] {
  return [choice, ...recent.filter(({ id }) => `${id}` !== `${choice.id}`)].slice(0, most);
}
