import type { OnboardingInterest } from '@/api/records/OnboardingState';
import { groupInterests, type SelectedInterest, withInterest, withoutInterest } from './interests';

const topic = (type: string, order: number): OnboardingInterest => ({
  type: 'wrapped',
  content: { group: { type, name: type, category: { name: `Category ${order}`, order } } },
});
const channel = (key: string): OnboardingInterest => ({
  type: 'channel',
  content: { channel: { key, name: key } },
});

test('topics are ordered by category, with channels last', () => {
  const groups = groupInterests([topic('c', 3), channel('x'), topic('a', 1), topic('b', 2), topic('c2', 3)]);
  expect(
    groups.map(group => group.map(({ content }) => content.group?.type ?? content.channel?.key)),
  ).toEqual([['a'], ['b'], ['c', 'c2'], ['x']]);
});

test('a reselected interest moves to the end', () => {
  const [a, b] = ['a', 'b'].map(
    (groupType): SelectedInterest => ({ type: 'wrapped', content: { groupType } }),
  ) as [SelectedInterest, SelectedInterest];
  const both = withInterest(withInterest(new Map(), a), b);
  expect([...withInterest(withoutInterest(both, a), a).values()]).toEqual([b, a]);
  expect([...both.values()]).toEqual([a, b]);
});
