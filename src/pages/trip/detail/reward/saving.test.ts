import { rewardText } from './saving';

it.each([
  [880, 0.5, '该行程节省120元，获得奖励6000帆币'],
  [911.9, 0.07, '该行程节省88.1元，获得奖励616.7帆币'],
  [1000, 1, '该行程无节省，没有获得奖励'],
  [1200, 1, '该行程无节省，没有获得奖励'],
])('shows the reward for spending %d of 1000', (expenditure, scoreRatio, text) => {
  expect(rewardText({ budget: 1000, expenditure }, scoreRatio)).toBe(text);
});
