const most = 7;

/** Staff ids of the approvers used most often. The one who is chosen already has a row of their own, and leaves a gap. */
export function usualApprovers(used: readonly { approve_user: string; count: number }[], chosenId?: string): string[] {
  return [...used]
    .sort((a, b) => b.count - a.count)
    .slice(0, most)
    .map((entry) => entry.approve_user)
    .filter((id) => id !== chosenId);
}
