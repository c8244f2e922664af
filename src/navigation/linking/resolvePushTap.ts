import { navigate, push, type UniversalLinkResolution } from '@/routing/resolveUniversalLink';
import type { GlobalPromptKey } from '@/state/GlobalPrompts';
import {
  creatorRewardPromptKey,
  remoteSiwvRequestPrompt,
  userBoostInfoPromptKey,
} from '@/storage/promptKeys';

export type PushPayload = Record<string, unknown>;
type Tap = (payload: PushPayload) => UniversalLinkResolution | undefined;

const text = (value: unknown) => (typeof value === 'string' && value !== '' ? value : undefined);

const wholeNumber = (value: unknown) => {
  const number = typeof value === 'string' && /^\d+$/.test(value) ? Number(value) : value;
  return typeof number === 'number' && Number.isSafeInteger(number) && number >= 0 ? number : undefined;
};

type Readers = Record<string, (value: unknown) => string | number | undefined>;
type ValuesOf<Needed extends Readers> = {
  [Key in keyof Needed]: Exclude<ReturnType<Needed[Key]>, undefined>;
};

/** Resolves only if the payload has all of these fields with the right types. */
const needs =
  <Needed extends Readers>(
    needed: Needed,
    open: (values: ValuesOf<Needed>) => UniversalLinkResolution,
  ): Tap =>
  payload => {
    const values = Object.entries(needed).map(([key, readValue]) => [key, readValue(payload[key])]);
    return values.some(([, value]) => value === undefined)
      ? undefined
      : open(Object.fromEntries(values) as ValuesOf<Needed>);
  };

const showPrompt = (key: GlobalPromptKey, globalPromptData: object) =>
  ({ type: 'prompt', key, globalPromptData }) as const;

const taps = {
  'unread-direct-quibs': payload => {
    const conversationId = text(payload.conversationId);
    return conversationId
      ? navigate('PlaintextDirectQuibsConversation', { conversationId, create: false })
      : navigate('PlaintextDirectQuibs', {});
  },
  'view-highlights': () => push('FeedPreview', { feedKey: 'trending' }),
  'view-super-follow-quibs': needs({ groupId: text }, ({ groupId }) =>
    navigate('NotificationsInGroup', { groupId, type: 'new-quib', title: 'Quibs' }),
  ),
  'view-explore-channels': () => navigate('Explore', { initialTab: 'channels' }),
  'view-for-you-users': () => navigate('Explore', { initialTab: 'suggested' }),
  'sync-contacts': needs({ zun: wholeNumber }, ({ zun }) =>
    push('Follows', { zun, initialTab: 'followers' }),
  ),
  'matched-contacts': () => push('ContactsUsers', {}),
  'view-location': needs({ placeId: text, description: text }, place => push('LocationUsers', place)),
  'view-edit-location': () => push('EditLocation', {}),
  'connect-account': () => push('ConnectedAccounts', { success: false }),
  'view-connected-addresses': () => push('ConnectedAddresses', {}),
  'view-zints': () => push('Zints', {}),
  'view-muted-keywords': () => push('MutedKeywords', {}),
  'remote-siwv-request': needs({ token: text }, remoteSiwvRequest =>
    showPrompt(remoteSiwvRequestPrompt, { remoteSiwvRequest }),
  ),
  'view-user-boost-info': () =>
    showPrompt(userBoostInfoPromptKey, { userBoostInfo: { showQuibButton: true } }),
  'view-creator-reward': creatorReward => showPrompt(creatorRewardPromptKey, { creatorReward }),
} satisfies Record<string, Tap>;

export type PushNotificationType = keyof typeof taps;

const isKnownType = (type: unknown): type is PushNotificationType =>
  typeof type === 'string' && Object.hasOwn(taps, type);

/** Replies, mentions, follows and the like: the payload holds the quib or the user that they are about. */
const openSubject: Tap = payload => {
  const quibHash = text(payload.quibHash);
  const zun = wholeNumber(payload.zun);
  if (quibHash) return push('Quib', { quibHash });
  return zun === undefined ? undefined : push('User', { zun });
};

/** Resolves a tap on a push notification. An incomplete payload opens the notifications list. */
export const resolvePushTap = (payload: PushPayload): UniversalLinkResolution => {
  const tap: Tap = isKnownType(payload.type) ? taps[payload.type] : openSubject;
  return tap(payload) ?? navigate('Notifications', {});
};
