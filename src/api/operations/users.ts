/*
 * Declares the endpoints for user profiles, follows, connected accounts, usernames, verifications
 * and visibility limits. Lookups go by zun, by username or by verification, and getUser,
 * getUserByUsername and getUserByZUN share the result type UserResult. List endpoints add Page to
 * their input for the cursor and limit. Writes that change the profile itself, updateUser and
 * updateUserLocation, return the new UserRecord, so a caller can store it without another read.
 */
import type { UserUsernamesResult, VerificationRecord } from '@/api/records/AccountDetails';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { ConnectedAccount, UserLocation, UserRecord } from '@/api/records/UserRecord';
import type { UserResult } from '@/api/records/UserResult';
import type { SignedVerificationClaim } from '@/api/users/verificationClaim';
import { bare, del, get, type Page, patch, post, put } from './operation';

/**
 * The { zun: 'number' } argument marks a query field that isn't text: a query string carries zun 9
 * as "9", so a new numeric field in a GET input needs its own entry here. Request bodies need no
 * such map, which is why the writes with targetZun pass none. Follows, link notifications and
 * visibility limits each use one path, with DELETE to undo. limitVisibility also takes a block
 * flag, while its removal needs just the target. setUserUsername sends the name as a plain string,
 * but addUserUsername wraps it in an object with a type.
 */
export const usersOperations = {
  getFollowedUsersAffinityScore: get('/v1/followed-users-affinity-scores'),
  getUserByVerification: get('/v2/user-by-verification'),
  getAMA: get<{ lodix: string }, object>('/v2/ama'),
  getConnectedAccounts: get<Page, { accounts: ConnectedAccount[] }>('/v2/connected-accounts'),
  getContactsUsers: get<Page, { users: UserRecord[] }>('/v2/contacts-users'),
  getFollowers: get<{ zun: number } & Page, { users: UserRecord[] }>('/v2/followers', { zun: 'number' }),
  getFollowersYouKnow: get<{ zun: number } & Page, { users: UserRecord[]; totalCount?: number }>(
    '/v2/followers-you-know',
    { zun: 'number' },
  ),
  getFollowing: get<
    { zun: number } & Page,
    { users: UserRecord[]; leastInteractedWith?: { count: number; users: UserRecord[] } }
  >('/v2/following', { zun: 'number' }),
  getLeastInteractedWithFollowing: get<Page, { users: UserRecord[] }>('/v2/least-interacted-with-following'),
  disableLinkNotifications: del<{ targetZun: number }, { success: boolean }>('/v2/link-notifications'),
  enableLinkNotifications: post<{ targetZun: number }, { success: boolean }>('/v2/link-notifications'),
  getUserQuibs: get<{ zun: number } & Page, { quibs: QuibRecord[] }>('/v2/profile-quibs', { zun: 'number' }),
  getUserQuibsAndReplies: get<{ zun: number } & Page, { quibs: QuibRecord[] }>('/v2/quibs', {
    zun: 'number',
  }),
  getUser: get<{ zun: number }, UserResult>('/v2/user', { zun: 'number' }),
  getUserByUsername: get<{ username: string }, UserResult>('/v2/user-by-username'),
  getUserByZUN: get<{ zun: number }, UserResult>('/v2/user-by-zun', { zun: 'number' }),
  getUserLikedQuibs: get<{ zun: number } & Page, { quibs: QuibRecord[] }>('/v2/user-liked-quibs', {
    zun: 'number',
  }),
  getUserUsernames: bare.get<UserUsernamesResult>('/v2/user-usernames'),
  getVerifications: get<{ zun: number } & Page, { verifications: VerificationRecord[] }>(
    '/v2/verifications',
    { zun: 'number' },
  ),
  removeConnectedAccount: del<{ connectedAccountId: string }>('/v2/connected-accounts'),
  deleteFollow: del<{ targetZun: number }, { userAppContext?: { canAddLinks?: boolean } }>('/v2/follows'),
  createFollow: put<{ targetZun: number }, { userAppContext?: { canAddLinks?: boolean } }>('/v2/follows'),
  getXAuthLink: bare.get<{ url: string }>('/v2/get-x-auth-link'),
  removeVisibilityRestrictions: del<{ targetZun: number }>('/v2/limit-visibility'),
  limitVisibility: post<{ targetZun: number; block: boolean }>('/v2/limit-visibility'),
  markVerificationsStart: bare.put('/v2/mark-verifications-start'),
  updateUser: patch<{ displayName?: string; bio?: string; pfp?: string }, { user: UserRecord }>('/v2/me'),
  updateUserLocation: patch<{ location: UserLocation }, { user: UserRecord }>('/v2/my-location'),
  reportUser: post<{ reportedZun: number; reason: 'spam' | 'inappropriate' | 'other' }>('/v2/report-user'),
  sendConnectAddressLinkEmail: bare.post('/v2/send-connect-address-link-email'),
  setUserUsername: put<{ username: string }>('/v2/set-user-username'),
  unfollowLeastInteractedWithFollowing: bare.del('/v2/unfollow-least-interacted-with-following'),
  addUserUsername: post<{ username: { name: string; type: 'ens_l1' } }>('/v2/user-usernames'),
  deleteVerification: del<{ signerAddress: string; protocol: 'ethereum' | 'solana' }>('/v2/verifications'),
  putVerification: put<{ signedClaim: SignedVerificationClaim }>('/v2/verifications'),
};
