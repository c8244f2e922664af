import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import { webOrigin } from '@/settings';
import { canContinue, initialWizardState, memberHint, reducer } from './CreateStarterPack/wizard';
import { type ExploreEvent, exploreReducer, initialExploreState } from './Explore/exploreState';
import { suggestionEntries, suggestionKey } from './Explore/suggestionEntries';
import { decodePackId, packLink } from './StarterPack/packLinks';

const users = (count: number) => Array.from({ length: count }, (_, zun) => ({ zun }) as UserRecord);

const typed: ExploreEvent[] = [{ type: 'focus' }, { type: 'type', text: 'tea' }];
const onUsersTab: ExploreEvent[] = [...typed, { type: 'showResults', tab: 'users' }];

test.each<[string, ExploreEvent[], object]>([
  ['typing searches nothing until it settles', typed, { mode: 'search', text: 'tea', settledText: '' }],
  [
    'submitting settles the text',
    [...typed, { type: 'showResults' }],
    { mode: 'searchResults', settledText: 'tea' },
  ],
  ['an empty field submits nothing', [{ type: 'focus' }, { type: 'showResults' }], { mode: 'search' }],
  [
    'clearing leaves the results',
    [...onUsersTab, { type: 'type', text: '' }],
    { mode: 'search', settledText: '' },
  ],
  ['leaving keeps the tab', [...onUsersTab, { type: 'leave' }], { mode: 'explore', text: '', tabIndex: 2 }],
  ['a reset returns to the suggestions', [...onUsersTab, { type: 'reset' }], initialExploreState],
])('%s', (_, events, expected) => {
  expect(events.reduce(exploreReducer, initialExploreState)).toMatchObject(expected);
});

test.each([
  [0, 0, ''],
  [3, 0, 'user-header-button user-0 user-1 user-2'],
  [4, 0, 'user-header-button user-0 user-1 user-2 load-more-users-button'],
  [0, 1, 'channel-header-button channel-tea'],
])('the suggestions of %i users and %i channels', (userCount, channelCount, keys) => {
  const channels = Array(channelCount).fill({ key: 'tea' } as ChannelRecord);
  const entries = suggestionEntries(
    { loaded: users(userCount), shown: 3, hasFailed: false },
    { loaded: channels, shown: 3, hasFailed: false },
  );
  expect(entries.map(suggestionKey).join(' ')).toBe(keys);
});

test.each([
  [0, false, 'Select 7 more to continue'],
  [1, false, 'Select at least 7 to continue'],
  [6, false, 'Select 1 more to continue'],
  [7, true, undefined],
  [100, true, undefined],
  [101, false, undefined],
])('a pack of %i members', (count, isAllowed, hint) => {
  const state = reducer(initialWizardState(users(1)[0]!), { type: 'Next' });
  expect(canContinue({ ...state, users: users(count) })).toBe(isAllowed);
  expect(memberHint(count)).toBe(hint);
});

test('blank details do not count', () => {
  const state = { ...initialWizardState(users(1)[0]!), name: 'Tea' };
  expect(canContinue({ ...state, description: ' \n' })).toBe(false);
  expect(canContinue({ ...state, description: 'Leaves' })).toBe(true);
});

test('pack links survive odd ids and creators without a username', () => {
  const creator = { zun: 1 } as UserRecord;
  expect(packLink({ id: 'a b', creator })).toBe(`${webOrigin}/~/starter-packs/a%20b`);
  expect(packLink({ id: 'p', creator: { ...creator, username: 'dot' } })).toBe(`${webOrigin}/dot/pack/p`);
  expect(['a%20b', '50%'].map(decodePackId)).toEqual(['a b', '50%']);
});
