import type { OnboardingInterest } from '@/api/records/OnboardingState';

/** In the format sent to the backend. */
export type SelectedInterest =
  { type: 'wrapped'; content: { groupType: string } } | { type: 'channel'; content: { channelKey: string } };

export type Selection = ReadonlyMap<string, SelectedInterest>;

export const interestWhenSkipped: SelectedInterest = { type: 'wrapped', content: { groupType: 'memes' } };

const keyOf = (interest: SelectedInterest) =>
  interest.type === 'wrapped'
    ? `groupType:${interest.content.groupType}`
    : `channelKey:${interest.content.channelKey}`;

export const isSelected = (selection: Selection, interest: SelectedInterest) =>
  selection.has(keyOf(interest));

/** A reselected interest moves to the end. */
export const withInterest = (selection: Selection, interest: SelectedInterest): Selection =>
  new Map(selection).set(keyOf(interest), interest);

export const withoutInterest = (selection: Selection, interest: SelectedInterest): Selection => {
  const rest = new Map(selection);
  rest.delete(keyOf(interest));
  return rest;
};

/** Topics by their category, in its order, then the channels. Within a group the order is the backend's. */
export const groupInterests = (interests: readonly OnboardingInterest[]): OnboardingInterest[][] => {
  const orderOf = ({ type, content }: OnboardingInterest) =>
    type === 'wrapped' ? (content.group?.category?.order ?? 0) : Number.POSITIVE_INFINITY;
  const groups = new Map<number, OnboardingInterest[]>();
  for (const interest of interests) {
    const order = orderOf(interest);
    groups.set(order, [...(groups.get(order) ?? []), interest]);
  }
  return [...groups].sort(([a], [b]) => (a < b ? -1 : 1)).map(([, group]) => group);
};
