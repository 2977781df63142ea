import { usualApprovers } from './usual-approvers';

it('finds the seven most frequent approvers, and then removes the current one', () => {
  const used = [1, 5, 5, 9, 2, 3, 4, 8].map((count, at) => ({ approve_user: `s${at}`, count }));
  expect(usualApprovers(used, 's7')).toEqual(['s3', 's1', 's2', 's6', 's5', 's4']);
});
