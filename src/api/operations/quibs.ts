/*
 * Declares the endpoints for quibs and what users do to them: reading threads and lists, liking,
 * boosting, bookmarking, requibbing, tipping, pinning, reporting, sharing and voting in polls.
 * Each entry binds a path to an HTTP verb and, where given, to input and result types. Mixing in
 * Page adds the cursor and limit fields to a list's input. Entries without type arguments fall
 * back to the helpers' default types.
 */
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { ThreadResult } from '@/api/records/ThreadResult';
import type { UserRecord } from '@/api/records/UserRecord';
import { del, get, type Page, post, put } from './operation';

/** A recipient for a shared quib: a user or a group. */
export type ShareTarget =
  | { type: 'user'; content: { user: UserRecord } }
  | { type: 'group-conversation'; content: { conversation: DirectQuibConversation } };

/**
 * Toggles come as pairs on one path, PUT to set and DELETE to clear, as with /v2/quib-likes, so a
 * path has to change in both. getThread wants a full quibHash, while getUserQuib and
 * getUserThreadQuibs find a quib by username and hash prefix. tipQuib carries an idempotencyKey: a
 * retry of one tip has to reuse its key, and a new tip needs a new one. Both fields of shareQuib's
 * result are optional, so readers must handle either being absent.
 */
export const quibsOperations = {
  getBookmarkedQuibs: get<Page, { bookmarks: QuibRecord[] }>('/v2/bookmarked-quibs'),
  getPollResults: get<{ url: string }>('/v2/get-poll-results'),
  getQuibLikes: get<{ quibHash: string } & Page, { likes: { reactor: UserRecord }[] }>('/v2/quib-likes'),
  getQuibQuotes: get<{ quibHash: string } & Page, { quotes: QuibRecord[] }>('/v2/quib-quotes'),
  getQuibRequibbers: get<{ quibHash: string } & Page, { users: UserRecord[] }>('/v2/quib-requibbers'),
  getUserThreadHiddenReplies: get<{ focusedQuibHash: string } & Page, { quibs: QuibRecord[] }>(
    '/v1/user-thread-hidden-replies',
  ),
  getThread: get<{ quibHash: string } & Page, ThreadResult>('/v2/thread-quibs'),
  getUserQuib: get<{ username: string; hashPrefix: string }, { quib: QuibRecord }>('/v2/user-quib'),
  getUserThreadQuibs: get<{ quibHashPrefix: string; username: string } & Page, ThreadResult>(
    '/v2/user-thread-quibs',
  ),
  recordQuibFeedback: post<{ quibHash: string }>('/v1/quib-feedback'),
  bookmarkQuib: put<{ quibHash: string }>('/v2/bookmarked-quibs'),
  removeQuibBookmark: del<{ quibHash: string }>('/v2/bookmarked-quibs'),
  boostQuib: put<{ quibHash: string; notifyChannelMembers?: boolean }>('/v2/boost-quib'),
  removeQuibBoost: del<{ quibHash: string }>('/v2/boost-quib'),
  createPoll: post('/v2/create-poll'),
  downvoteQuib: put<{ quibHash: string; downvote: boolean; isWarning?: boolean }>('/v2/debug-quib-embeds'),
  createQuibLike: put<{ quibHash: string }>('/v2/quib-likes'),
  deleteQuibLike: del<{ quibHash: string }>('/v2/quib-likes'),
  tipQuib: post<{ quibHash: string; zintsAmount: number; idempotencyKey: string }>('/v2/quib-tips'),
  deleteQuib: del<{ quibHash: string }>('/v2/quibs'),
  recordPollVote: post('/v2/record-poll-vote'),
  reportQuib: post<{ quibHash: string; reason: 'spam' | 'offensive' | 'fraudulent' }>('/v2/report-quib'),
  createRequib: put<{ quibHash: string }, { quibHash: string }>('/v2/requibs'),
  deleteRequib: del<{ quibHash: string }>('/v2/requibs'),
  scrapeEmbed: post<{ embed: unknown }>('/v2/scrape-embed'),
  shareQuib: get<{ quibHash: string }, { targets?: ShareTarget[]; users?: UserRecord[] }>('/v2/share-quib'),
  pinQuibOnUserProfile: put<{ quibHash: string }>('/v2/user-profile-pinned-quibs'),
  unpinQuibOnUserProfile: del<{ quibHash: string }>('/v2/user-profile-pinned-quibs'),
  getConversationQuibReplies: get('/v1/conversation-quib-replies'),
  getConversationQuibRepliesObsolete: get('/v2/conversation-quib-replies'),
  getQuibReactions: get('/v2/quib-reactions'),
  getAllRecentQuibs: get('/v2/recent-quibs'),
  tip10ZintsAction: post('/v2/tip-10-zints-action'),
  getUserViewedQuibs: get('/v2/user-viewed-quibs'),
};
