/*
 * Looks people up by zun or username and lets the admin rate them. The lookups share `lookUp`,
 * which joins the public record with custody and verified addresses. A rating is stored per person
 * apart from the record and shown to the admin alone, but rating someone `harmful` also rewrites
 * the profile that everybody sees.
 */
import type { UserQualityValue, UserResult } from '@/api/records/UserResult';
import { type AccountHandlers, done, found, type Handlers, HttpError } from '../core/handler';
import { definePersonState, type State } from '../core/state';
import { keyOf } from '../signIn/seededKeys';
import { allAccounts } from '../signIn/state';
import { seededAdminZun } from './people';
import { userRecord } from './records';
import { findByUsername, type Person, personOf, verificationsOf } from './state';

/** What admins have made of a person. */
const ratingOf = definePersonState((): { quality?: UserQualityValue; badness?: number } => ({}));

const ratings = ['high', 'good', 'neutral', 'low', 'spam', 'harmful', 'automated'];

/** A seeded person has no account until they sign in. */
const custodyAddressOf = (state: State, person: Person) =>
  [...allAccounts(state).values()].find(account => account.person === person)?.address ??
  keyOf(person.username ?? String(person.zun)).address.toLowerCase();

/**
 * Without a viewer, or with one who isn't the admin, the last spread adds nothing and the rating
 * stays out of the answer.
 */
const lookUp = (state: State, person: Person, viewer?: Person): { result: UserResult } => {
  // Returning an empty array makes `flatMap` drop the addresses of other protocols.
  const walletsOn = (wanted: string) =>
    verificationsOf(state, person).flatMap(({ address, protocol }) => (protocol === wanted ? address : []));
  return {
    result: {
      user: userRecord(state, person, viewer),
      extras: {
        zun: person.zun,
        custodyAddress: custodyAddressOf(state, person),
        ethWallets: walletsOn('ethereum'),
        solanaWallets: walletsOn('solana'),
      },
      ...(viewer?.zun === seededAdminZun && ratingOf(state, person)),
    },
  };
};

/** Also open to an account that is still signing up, which is shown who invited it. */
export const accountLookupHandlers: AccountHandlers = {
  getUserByZUN: ({ input, account, state }) => lookUp(state, personOf(state, input.zun), account.person),
};

export const lookupHandlers: Handlers = {
  getUser: ({ input, viewer, state }) => lookUp(state, personOf(state, input.zun), viewer),
  getUserByUsername: ({ input, viewer, state }) =>
    lookUp(state, found(findByUsername(state, input.username), 'user'), viewer),

  setUserQuality: ({ input: { zun, quality, badness = 0, reason }, viewer, state }) => {
    if (viewer.zun !== seededAdminZun) throw new HttpError(403, 'not_an_admin');
    if (!ratings.includes(quality)) throw new HttpError(400, 'invalid_quality');
    // Both 0 and 100 pass. Written as a negated range, it refuses NaN too.
    if (!(badness >= 0 && badness <= 100)) throw new HttpError(400, 'invalid_badness');
    // A reason of nothing but spaces counts as none.
    if (quality === 'harmful' && !reason?.trim()) throw new HttpError(400, 'reason_required');
    const person = personOf(state, zun);
    // Badness belongs to `low` alone. After `low` with 40, a rating of `good` sets it back to
    // undefined, so no stale number remains.
    Object.assign(ratingOf(state, person), { quality, badness: quality === 'low' ? badness : undefined });
    // The person with the zun 1050 is then shown as `!1050`. The old values are not kept, so a
    // milder rating later doesn't bring them back.
    if (quality === 'harmful')
      Object.assign(person, { displayName: `!${zun}`, bio: '', pfpUrl: undefined, location: undefined });
    return done;
  },
};
