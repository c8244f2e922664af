/*
 * Takes an account from its first e-mail address to a registered person with a username. The
 * public handlers find the account through custodyAddressOf, as there may be no person yet; the
 * others are given it. A registration goes through generateRegistrationHashes, then registerZun
 * with both hashes signed, and completeRegistration sets the name once the account has a person.
 * In between, progress lives on the account: its state flags, e-mail token, phone check and
 * pending registration.
 */
import { randomBytes, randomInt, randomUUID } from 'node:crypto';
import type { InputOf } from '@/api/operations/operations';
import { allChannels } from '../channels/state';
import {
  type AccountHandlers,
  type BackendRequest,
  done,
  HttpError,
  type PublicHandlers,
  pageOf,
  type Settings,
} from '../core/handler';
import type { State } from '../core/state';
import { redeemPurchase } from '../purchases/state';
import { checkDigestSignature, checkUsernameProof, custodyAddressOf } from '../signIn/custody';
import { accountOf, isSpecialEmail } from '../signIn/handlers';
import { accountByEmail } from '../signIn/seededAccounts';
import type { Account, Address } from '../signIn/state';
import { findNameOwner } from '../users/usernames';
import { findOpenInvite, inviteSentTo } from '../zints/invites';
import { interestTopics } from './interests';

/**
 * One to 16 characters, lower case, not starting with a hyphen: "a" and "a-1" pass, "-a" and "A"
 * don't.
 */
const usernamePattern = /^[a-z0-9][a-z0-9-]{0,15}$/;
/**
 * In seconds, like the timestamp of the username proof it is compared with.
 */
const oneDay = 24 * 3_600;

const mailConfirmation = (account: Account, { origin }: BackendRequest, { log }: Settings) => {
  // An existing token is reused, so every mail sent for one address carries the same valid link.
  // Whoever changes the address has to clear the token first, or the old link would confirm the
  // new address.
  account.emailToken ??= randomUUID();
  log(
    `To ${account.state.email}: confirm your address at ${origin}/_mail/confirm?token=${account.emailToken}`,
  );
};

/**
 * Random, not computed from the account or deadline, so a digest can only be checked later if it
 * was stored when issued.
 */
const newDigest = (): Address => `0x${randomBytes(32).toString('hex')}`;

/** Throws unless the account's key signed both hashes issued for this deadline. */
const checkRegistration = async (
  { address, person, registration }: Account,
  { deadline, signerSignature, registerSignature }: InputOf<'simulateRegisterZun'>,
) => {
  // Any doneAt counts, even one still in the future, so a registration under way can't be started
  // again.
  if (person || registration?.doneAt) throw new HttpError(400, 'zun_already_registered');
  // This also catches an account that never asked for hashes: its deadline is undefined. From here
  // on the stored hashes exist.
  if (registration?.deadline !== deadline) throw new HttpError(400, 'unknown_deadline');
  if (deadline * 1_000 < Date.now()) throw new HttpError(400, 'deadline_passed');
  await checkDigestSignature(address, registration.signerHash, signerSignature);
  await checkDigestSignature(address, registration.registerHash, registerSignature);
  return registration;
};

const isTaken = (state: State, email: string, account: Account) => {
  const owner = accountByEmail(state, email);
  // An account's own address doesn't count as taken, so the same form can be sent twice.
  return !!owner && owner !== account;
};

export const registrationHandlers: PublicHandlers = {
  createOnboarding: async ({ input, state, request, settings }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    const email = input.email.trim().toLowerCase();
    if (isTaken(state, email, account)) throw new HttpError(400, 'not_available');
    // Compared before the state is overwritten below. A different address loses both the token and
    // the confirmation, which belonged to the old one.
    if (email !== account.state.email) {
      account.emailToken = undefined;
      account.state.hasConfirmedEmail = false;
    }
    // An invite sent to this address spares the payment. Without one, payment is needed only if
    // the settings name an invite code.
    const invite = inviteSentTo(state, email);
    Object.assign(account.state, {
      email,
      hasValidPaidInvite: !!invite,
      validPaidInviterZun: invite?.inviter.zun,
      hasOnboarding: true,
      canRegisterUsername: true,
      // Who verifies a phone number isn't asked for an invite.
      ...(isSpecialEmail(email, 'uninvited') && { canRegisterUsername: false, needsPhone: false }),
      needsRegistrationPayment: !invite && settings.inviteCode !== undefined,
    });
    account.stateRequests = 0;
    mailConfirmation(account, request, settings);
    return done;
  },

  sendVerificationEmail: async ({ input, state, request, settings }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    // There is nothing to resend until createOnboarding has stored an address.
    if (!account.state.email) throw new HttpError(400, 'no_email');
    const email = input.email.trim().toLowerCase();
    if (email !== account.state.email) {
      if (isTaken(state, email, account)) throw new HttpError(400, 'not_available');
      account.state.email = email;
      account.emailToken = undefined;
    }
    mailConfirmation(account, request, settings);
    return done;
  },

  startPhoneVerification: async ({ input, state, request, settings }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    // Padding keeps the code at six digits, so 42 becomes 000042. A new request replaces the
    // earlier check, and with it the earlier code.
    account.phoneCheck = { phone: input.phone, code: String(randomInt(1_000_000)).padStart(6, '0') };
    settings.log(`To ${input.phone}: your code is ${account.phoneCheck.code}`);
    return done;
  },

  completePhoneVerification: async ({ input, state, request }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    // Without a pending check the left side is undefined, so that case ends in this error too.
    if (account.phoneCheck?.phone !== input.phone) throw new HttpError(400, 'no_verification_initiated');
    if (account.phoneCheck.code !== input.code) throw new HttpError(400, 'invalid_verification_code');
    // Cleared on success, so a code works once. A wrong code leaves the check in place for another
    // try.
    account.phoneCheck = undefined;
    Object.assign(account.state, { hasPhone: true, needsPhone: false });
    return done;
  },

  skipPhone: async ({ input, state, request }) => {
    accountOf(state, await custodyAddressOf(request, input.authRequest)).state.needsPhone = false;
    return done;
  },

  generateRegistrationHashes: async ({ input, state, request }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    if (account.person || account.registration?.doneAt) throw new HttpError(400, 'zun_already_registered');
    // Written as a negation so that a deadline that isn't a number is refused as well; every
    // comparison with NaN is false.
    if (!(input.deadline > Date.now() / 1_000)) throw new HttpError(400, 'deadline_passed');
    const digests = { signerHash: newDigest(), registerHash: newDigest() };
    // Replaces any earlier registration, so signatures made for the previous hashes no longer
    // pass.
    account.registration = { deadline: input.deadline, ...digests };
    return { result: digests };
  },

  // Makes the same signature and deadline checks as registerZun and changes nothing. Invites and
  // payment aren't covered.
  simulateRegisterZun: async ({ input, state, request }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    await checkRegistration(account, input);
    return done;
  },

  registerZun: async ({ input, state, request, settings }) => {
    const account = accountOf(state, await custodyAddressOf(request, input.authRequest));
    if (!account.state.canRegisterUsername) throw new HttpError(400, 'not_invited');
    const registration = await checkRegistration(account, input);
    // A code in the request takes precedence; the invite sent to the account's address is only
    // looked up without one.
    const invite = input.inviteCode
      ? findOpenInvite(state, input.inviteCode)
      : inviteSentTo(state, account.state.email);
    // If the settings have no code and the request has none either, both sides are undefined and
    // registration is open. With a code configured and none given, only an invite by mail avoids
    // the purchase.
    const isInvited = !!invite || input.inviteCode === settings.inviteCode;
    // A wrong code is an error, rather than a silent fall back to using up a purchase.
    if (input.inviteCode !== undefined && !isInvited) throw new HttpError(400, 'invalid_invite_code');
    if (invite) invite.isClaimed = true;
    // Redeemed before doneAt is set, so if this throws, the account doesn't count as registered.
    if (!isInvited) redeemPurchase(state, { account, type: 'register' });
    // Lies in the future by the time that registration is set to take.
    registration.doneAt = Date.now() + settings.registrationTakes;
    return done;
  },
};

export const setupHandlers: AccountHandlers = {
  getLodix: ({ input, state }) => {
    if (!findNameOwner(state, input.lodix)) throw new HttpError(400, 'lodix_not_found');
    return done;
  },

  completeRegistration: async ({ input, account, state }) => {
    const { name, signature, timestamp } = input.lodixProof;
    // The username is stored on the person, so registration has to have produced one.
    if (!account.person) throw new HttpError(400, 'no_zun');
    if (!usernamePattern.test(name)) throw new HttpError(400, 'invalid_lodix');
    // Up to a day off in either direction is accepted, which allows for clocks that disagree.
    if (Math.abs(timestamp - Date.now() / 1_000) > oneDay) throw new HttpError(400, 'invalid_timestamp');
    // The check covers name, timestamp and address together, so a proof made for another name or
    // account doesn't fit.
    await checkUsernameProof({ name, timestamp, owner: account.address }, signature);
    // Looked up after the last await, so no other request can take the name between this check and
    // the assignment. Owning the name already is fine, which lets the call be repeated.
    const owner = findNameOwner(state, name);
    if (owner && owner !== account.person) throw new HttpError(400, 'lodix_unavailable');
    account.person.username = name;
    account.state.hasLodix = true;
    return done;
  },

  getOnboardingInterests: ({ input, state }) => {
    const { page, next } = pageOf(interestTopics, input);
    // Filtered after paging, so a page may hold fewer topics than asked for while next still leads
    // on.
    const known = page.filter(({ type }) => allChannels(state).has(type));
    return { result: { interests: known.map(group => ({ type: 'wrapped', content: { group } })) }, next };
  },
  submitSelectedOnboardingInterests: ({ input, account, state }) => {
    for (const { content } of input.interests) {
      const { groupType, channelKey } = content as { groupType?: string; channelKey?: string };
      const channel = allChannels(state).get(channelKey ?? groupType ?? '');
      // Unknown channels are passed over without an error, and choosing one twice adds its
      // follower once.
      if (account.person) channel?.followers.add(account.person.zun);
    }
    return done;
  },

  markNudgedForPushNotifications: ({ account }) => {
    account.state.handledPushNotificationsNudge = true;
    return done;
  },
  markNudgedForInterests: ({ account }) => {
    account.state.handledInterestsNudge = true;
    return done;
  },
  markNudgedForContacts: ({ account }) => {
    account.state.handledContactsNudge = true;
    return done;
  },
  skipConnectAddress: ({ account }) => {
    account.state.handledConnectAddress = true;
    return done;
  },
};
