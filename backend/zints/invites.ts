/*
 * Gives out sign-up invites, free up to an allotment or bought with zints, and keeps them all in
 * one list. A bought invite's link opens `claimInvitePage`, which ties the invite to an email
 * address. The invite can then be found by code through `findOpenInvite` or by address through
 * `inviteSentTo`; both skip claimed ones.
 */
import { randomBytes } from 'node:crypto';
import type { Route } from '../core/area';
import { done, type Handlers, HttpError } from '../core/handler';
import { definePersonState, defineState, type State } from '../core/state';
import type { Person } from '../users/state';
import { once, spend } from './ledger';
import { zintsOffering } from './offerings';

const freeInviteCount = 3;
const price = { item: 'invite', amount: 300 };

/** Pays for one sign-up: that of whoever enters its code, or of the address entered on its page. */
type Invite = { code: string; inviter: Person; isFree: boolean; isClaimed?: boolean; email?: string };

const allInvites = defineState((): Invite[] => []);
const visitOf = definePersonState(() => ({ viewed: false }));

const addInvite = (state: State, details: Omit<Invite, 'code'>) => {
  // Five bytes give ten lowercase hex digits, which is why `findOpenInvite` lowercases the code it
  // is given.
  const code = randomBytes(5).toString('hex');
  allInvites(state).push({ ...details, code });
  return code;
};

export const findOpenInvite = (state: State, code: string) =>
  allInvites(state).find(invite => !invite.isClaimed && invite.code === code.toLowerCase());

/**
 * Without the check on `email`, a missing address would match an unclaimed invite that has none
 * yet. The comparison is exact and `claimInvitePage` stores addresses trimmed and in lower case,
 * so pass them in that form.
 */
export const inviteSentTo = (state: State, email?: string) =>
  email ? allInvites(state).find(invite => !invite.isClaimed && invite.email === email) : undefined;

/**
 * Claimed invites stay in the list, so using one doesn't free a place in the allotment.
 */
const freeInvitesOf = (state: State, person: Person) =>
  allInvites(state)
    .filter(({ inviter, isFree }) => isFree && inviter === person)
    .map(({ code, isClaimed }) => ({ code, state: isClaimed ? 'claimed' : 'valid' }));

export const inviteHandlers: Handlers = {
  getInvitesAvailable: () => ({ allocatedInvitesCount: freeInviteCount }),
  getBrimlarkSponsoredInvites: ({ viewer, state }) => ({ result: { invites: freeInvitesOf(state, viewer) } }),
  createBrimlarkSponsoredInvite: ({ viewer, state }) => {
    if (freeInvitesOf(state, viewer).length >= freeInviteCount) throw new HttpError(400, 'no_invites_left');
    addInvite(state, { inviter: viewer, isFree: true });
    return { result: { invites: freeInvitesOf(state, viewer) } };
  },

  getInvitesViewed: ({ viewer, state }) => ({ result: visitOf(state, viewer) }),
  setInvitesViewed: ({ viewer, state }) => {
    visitOf(state, viewer).viewed = true;
    return done;
  },

  getInviteWithZintsOffering: ({ viewer, state }) => ({
    result: { offering: zintsOffering(state, viewer, price) },
  }),
  createInvite: context => {
    const { input, viewer, state, request } = context;
    return once(context, input.idempotencyKey, () => {
      const message = 'Bought an invite link.';
      // Paying comes first: if `spend` throws, no invite is made and the same key can be tried
      // again.
      spend(context, viewer, { kind: 'invite-with-zints', amount: price.amount, from: viewer, message });
      const code = addInvite(state, { inviter: viewer, isFree: false });
      return { result: { inviteUrl: `${request.origin}/_invite?code=${code}` } };
    });
  },
};

const describeInvite = (invite?: Invite) => {
  if (!invite) return '<h1>This invite is no longer valid</h1>';
  if (invite.email) return '<h1>Your sign-up is paid for</h1><p>Create your account with that address.</p>';
  // The form has no action or method, so it comes back to this page by GET; the hidden field keeps
  // the code in the new query.
  return `<h1>Join Brimlark for free</h1><form><input type="hidden" name="code" value="${invite.code}">
    <label>Email <input type="email" name="email" required></label> <button>Accept invite</button></form>`;
};

/** Stands in for the web page behind a paid invite's link. */
export const claimInvitePage: Route = ({ state, response, url }) => {
  const invite = findOpenInvite(state, url.searchParams.get('code') ?? '');
  // The first address entered sticks. A first visit through the link brings none, so the form is
  // shown.
  if (invite) invite.email ||= url.searchParams.get('email')?.trim().toLowerCase();
  response.writeHead(invite ? 200 : 404, { 'content-type': 'text/html; charset=utf-8' });
  response.end(describeInvite(invite));
};
