/** Puts a choice in front of the recent ones, without duplicates. The oldest choices are dropped. */
export function withRecent<T extends { id: string | number }>(recent: readonly T[], choice: T, most = 5): T[] {
  return [choice, ...recent.filter(({ id }) => `${id}` !== `${choice.id}`)].slice(0, most);
}
