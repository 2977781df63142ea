/** Recent choices with a new one in front: each stands there once, and the oldest ones go. */
export function withRecent<T extends { id: string | number }>(recent: readonly T[], choice: T, most = 5): T[] {
  return [choice, ...recent.filter(({ id }) => `${id}` !== `${choice.id}`)].slice(0, most);
}
