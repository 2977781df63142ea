const most = 7;

/**
 * The staff ids of the user's most frequent approvers, except the selected approver, whom the page shows above them.
 */
export function usualApprovers(used: readonly { approve_user: string; count: number }[], chosenId?: string): string[] {
  return [...used]
    .sort((a, b) => b.count - a.count)
    .slice(0, most)
    .map((entry) => entry.approve_user)
    .filter((id) => id !== chosenId);
}
