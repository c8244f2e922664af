/*
 * Keeps conversations in memory, with their members and messages, and offers the few operations
 * that build and read them. A conversation without a group is one-to-one. It is registered with
 * addConversation, after which addMember and addMessage change that same object in place. Messages
 * must be added in order of time, since nothing sorts them and dropExpired judges by the first one
 * alone.
 */
import { randomBytes } from 'node:crypto';
import { directQuibConversationMessageTTLDays } from '@/api/directQuibs/directQuibConstants';
import type { DirectQuibCategoryTarget } from '@/api/records/DirectQuibConversation';
import type { DirectQuibGroupInviteCriteria } from '@/api/records/DirectQuibGroupInvite';
import type { DirectQuibMessage, DirectQuibMessageMetadata } from '@/api/records/DirectQuibMessage';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { defineState, type State } from '../core/state';
import type { Quib } from '../quibs/state';
import type { Person } from '../users/state';

export const day = 86_400_000;

export type Message = Pick<DirectQuibMessage, 'type' | 'payload'> & {
  id: string;
  sender: Person;
  text: string;
  sentAt: number;
  /** The person who was added or removed. */
  target?: Person;
  /**
   * Points at the message itself, so the quoted text stays within reach after dropExpired has
   * taken the original off the list.
   */
  inReplyTo?: Message;
  /** Quibs are kept apart, because each viewer gets their own record of them. */
  links?: Omit<DirectQuibMessageMetadata, 'quibs'> & { quibs?: Quib[] };
  /** Oldest first. */
  reactions: { by: Person; reaction: string; at: number }[];
  deletedBy?: Person;
};

/** One person's place in a conversation. */
export type Member = {
  person: Person;
  /**
   * Removed and invited people stay in the members map too, so code that wants only active ones
   * has to ask membersOf for that status.
   */
  status: 'active' | 'invited' | 'removed';
  access: 'admin' | 'write' | 'read';
  category: DirectQuibCategoryTarget;
  /**
   * In milliseconds, like sentAt. The 0 that addMember gives by default lies before any real
   * message, so nothing counts as read.
   */
  lastReadAt: number;
  isMuted?: boolean;
  isPinned?: boolean;
  isMarkedUnread?: boolean;
  inviter?: Person;
  tag?: 'automated' | 'new-user';
};

export type Group = {
  host: Person;
  name: string;
  description?: string;
  photoUrl?: string;
  membersCanInvite: boolean;
  periodicallyValidateMemberships: boolean;
  invite?: { code: string; criteria?: DirectQuibGroupInviteCriteria };
  /** The codes of links that have been reset. */
  expiredCodes: string[];
};

export type Conversation = {
  id: string;
  createdAt: number;
  /** By zun. */
  members: Map<number, Member>;
  /** Oldest first. */
  messages: Message[];
  /** Outlives expired messages, so that a late retry stores no second copy. */
  storedIds: Set<string>;
  /**
   * Looked up each time dropExpired runs, so a new value also applies to messages sent before the
   * change.
   */
  ttlDays: number;
  pinned?: Message;
  group?: Group;
};

/** A conversation as one of its members sees it. */
export type Seat = { conversation: Conversation; member: Member };

/** By id. */
export const allConversations = defineState(() => new Map<string, Conversation>());

export const newId = () => randomBytes(16).toString('hex');

export const pairId = (first: Person, second: Person) =>
  buildNonGroupConversationId({ participantZuns: [first.zun, second.zun] });

export const addConversation = (
  state: State,
  details: Pick<Conversation, 'id' | 'createdAt'> & Partial<Conversation>,
) => {
  // Details come last and so override the defaults. A key that is present but undefined overrides
  // them as well, so callers should leave out what they don't want to set.
  const conversation: Conversation = {
    members: new Map(),
    messages: [],
    storedIds: new Set(),
    ttlDays: directQuibConversationMessageTTLDays,
    ...details,
  };
  // Replaces any conversation that already has this id, along with its members and messages.
  allConversations(state).set(conversation.id, conversation);
  return conversation;
};

export const newGroup = (details: Pick<Group, 'host' | 'name'> & Partial<Group>): Group => ({
  membersCanInvite: false,
  periodicallyValidateMemberships: false,
  expiredCodes: [],
  ...details,
});

/**
 * Adding someone a second time replaces the whole entry, so their old read time, access and mute
 * setting are lost unless passed in again.
 */
export const addMember = ({ members }: Conversation, person: Person, details: Partial<Member> = {}) => {
  const member: Member = {
    person,
    status: 'active',
    access: 'write',
    category: 'default',
    lastReadAt: 0,
    ...details,
  };
  members.set(person.zun, member);
  return member;
};

export type NewMessage = Pick<Message, 'sender' | 'text'> & Partial<Message>;

/**
 * Appends without looking the id up in storedIds, so a caller that must ignore a retry has to
 * check there first.
 */
export const addMessage = (conversation: Conversation, details: NewMessage & { sentAt: number }) => {
  const message: Message = { id: newId(), type: 'text', reactions: [], ...details };
  conversation.messages.push(message);
  conversation.storedIds.add(message.id);
  return message;
};

export const dropExpired = (conversation: Conversation) => {
  // With ttlDays 1, a message sent exactly 24 hours ago has expired, and one sent a millisecond
  // later is still live.
  const isLive = ({ sentAt }: Message) => sentAt > Date.now() - conversation.ttlDays * day;
  const [oldest] = conversation.messages;
  if (!oldest || isLive(oldest)) return;
  // Makes a new array, so a reference to the old messages taken before this call goes stale.
  conversation.messages = conversation.messages.filter(isLive);
  if (conversation.pinned && !isLive(conversation.pinned)) conversation.pinned = undefined;
};

export const membersOf = ({ members }: Conversation, ...statuses: Member['status'][]) =>
  [...members.values()].filter(({ status }) => statuses.includes(status));

/** The other member of a one-to-one conversation. */
export const counterPartyOf = ({ conversation, member }: Seat) =>
  conversation.group ? undefined : [...conversation.members.values()].find(other => other !== member);

/**
 * Reset codes match as well as the current one, so the caller has to compare the code with
 * group.invite to tell which kind it was given.
 */
export const groupWithCode = (state: State, code: string) =>
  [...allConversations(state).values()].find(
    ({ group }) => group?.invite?.code === code || group?.expiredCodes.includes(code),
  );
