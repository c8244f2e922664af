import { randomBytes } from 'node:crypto';
import type { Page } from '@/api/operations/operation';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import { done, found, type Handlers, pageOf, Refusal } from '../core/handler';
import { quibRecord, userRecord } from '../state/records';
import { findByUsername, type Person, type Quib, type State } from '../state/state';
import { webOrigin } from '../webOrigin';
import { addQuib, deleteQuib, isThere } from './state';
import { hiddenReplies, isVisible, threadPage } from './threadPage';

export const quibOf = (state: State, hash: string): Quib => {
  const quib = state.quibs.get(hash);
  return found(quib && isVisible(quib) ? quib : undefined, 'quib');
};

const quibByPrefix = (state: State, username: string, prefix: string) => {
  const author = found(findByUsername(state, username), 'user');
  const matches = [...state.quibs.values()].filter(
    quib => quib.author === author && isVisible(quib) && quib.hash.startsWith(prefix.toLowerCase()),
  );
  return found(matches[0], 'quib');
};

const isPicture = (address: string) => /\.(jpe?g|png|gif|webp|svg)$|\/original$/i.test(address);

/** The quib that a link of the network's own site leads to, by the beginning of its hash. */
const linkedQuib = (state: State, address: string) => {
  const prefix = address.startsWith(`${webOrigin}/`) && /\/(0x[0-9a-f]{8,})$/.exec(address)?.[1];
  return prefix && [...state.quibs.values()].find(quib => isThere(quib) && quib.hash.startsWith(prefix));
};

/** Links are kept by their address; nothing is fetched from them. */
const attachmentsOf = (state: State, addresses: string[] = []) => {
  const links = addresses.filter(address => !linkedQuib(state, address));
  const embeds: QuibEmbeds = {
    images: links.filter(isPicture).map(url => ({ url, sourceUrl: url })),
    urls: links
      .filter(address => !isPicture(address) && URL.canParse(address))
      .map(url => ({ openGraph: { url, domain: new URL(url).host, title: new URL(url).host } })),
    unknowns: [],
  };
  return { embeds, quotes: addresses.flatMap(address => linkedQuib(state, address) || []) };
};

const recordsFor = (state: State, viewer: Person) => (quib: Quib) => quibRecord(state, quib, viewer);

const pageOfWriting = (
  state: State,
  viewer: Person,
  input: { zun: number } & Page,
  isWanted: (quib: Quib) => boolean,
) => {
  const written = [...state.quibs.values()]
    .filter(quib => quib.author.zun === input.zun && isThere(quib) && isWanted(quib))
    .sort((a, b) => b.timestamp - a.timestamp);
  const { page, next } = pageOf(written, input);
  return { result: { quibs: page.map(recordsFor(state, viewer)) }, next };
};

export const quibs: Handlers = {
  getThread: ({ input, viewer, state }) => threadPage(state, quibOf(state, input.quibHash), viewer, input),

  getUserThreadQuibs: ({ input, viewer, state }) =>
    threadPage(state, quibByPrefix(state, input.username, input.quibHashPrefix), viewer, input),

  getUserThreadHiddenReplies: ({ input, viewer, state }) => {
    const { page, next } = pageOf(hiddenReplies(quibOf(state, input.focusedQuibHash)), input);
    return { result: { quibs: page.map(recordsFor(state, viewer)) }, next };
  },

  getUserQuib: ({ input, viewer, state }) => ({
    result: { quib: quibRecord(state, quibByPrefix(state, input.username, input.hashPrefix), viewer) },
  }),

  getUserQuibs: ({ input, viewer, state }) => pageOfWriting(state, viewer, input, quib => !quib.parent),
  getUserQuibsAndReplies: ({ input, viewer, state }) => pageOfWriting(state, viewer, input, () => true),

  createQuib: ({ input, viewer, state }) => {
    const parent = input.parent && quibOf(state, input.parent.hash);
    if (parent?.replyDisabled) throw new Refusal(400, 'replies_disabled');
    const quib = addQuib(state, {
      hash: `0x${randomBytes(20).toString('hex')}`,
      author: viewer,
      text: input.text,
      timestamp: Date.now(),
      parent,
      channel: input.channelKey ? found(state.channels.get(input.channelKey), 'channel') : undefined,
      ...attachmentsOf(state, input.embeds),
    });
    return { result: { quib: quibRecord(state, quib, viewer) } };
  },

  processQuibAttachments: ({ input, viewer, state }) => {
    const { embeds, quotes } = attachmentsOf(state, input.embeds);
    return { result: { embeds: { ...embeds, quibs: quotes.map(recordsFor(state, viewer)) } } };
  },

  deleteQuib: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (quib.author !== viewer) throw new Refusal(403, 'not_the_author');
    deleteQuib(state, quib);
    return done;
  },

  pinQuibOnUserProfile: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    if (quib.author !== viewer) throw new Refusal(403, 'not_the_author');
    viewer.pinnedQuib = quib.hash;
    return done;
  },
  unpinQuibOnUserProfile: ({ input, viewer }) => {
    if (viewer.pinnedQuib === input.quibHash) viewer.pinnedQuib = undefined;
    return done;
  },

  downvoteQuib: ({ input, viewer, state }) => {
    const quib = quibOf(state, input.quibHash);
    const { leadZun, moderatorZun } = found(quib.channel, 'channel');
    if (![leadZun, moderatorZun].includes(viewer.zun)) throw new Refusal(403, 'not_a_moderator');
    quib.disallowed = input.downvote;
    return done;
  },

  reportQuib: () => done,
  recordQuibFeedback: () => done,

  shareQuib: ({ viewer, state }) => {
    const friends = [...state.people.values()]
      .filter(({ zun, follows }) => viewer.follows.has(zun) && follows.has(viewer.zun))
      .slice(0, 12)
      .map(person => userRecord(state, person, viewer));
    return {
      result: { users: friends, targets: friends.map(user => ({ type: 'user', content: { user } })) },
    };
  },
};
