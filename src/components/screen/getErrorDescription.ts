/*
 * Turns an error from a failed load into a sentence for the user. API errors are looked up by the
 * name of the endpoint that failed, first among the reads with their own description, then among
 * things that can be missing. Errors that match neither get a remedy if there is one, and a
 * general sentence last.
 */
import { isMissing, isVellomireApiError } from '@/api/client/apiErrors';
import { describeRemedy } from '@/errors/describeRemedy';

/**
 * Keyed by `endpointName`. An entry here wins over every other wording, and also makes
 * `describeMissing` return undefined for that endpoint.
 */
const descriptions = new Map([
  ['getQuibLikes', 'We were unable to retrieve the likes.'],
  ['getQuibRequibbers', 'We were unable to retrieve the requibbers.'],
  ['getClientConfig', 'We were unable to retrieve the client config.'],
  ['getDirectQuibKeys', 'We were unable to retrieve the public keys.'],
  ['getLodix', 'We were unable to retrieve the lodix'],
  ['getFollowers', 'We were unable to retrieve the users.'],
  ['getFollowing', 'We were unable to retrieve the users.'],
  ['getHealth', 'We were unable to retrieve the health status.'],
  ['getIsUserInvited', 'We were unable to retrieve the invite status.'],
  ['getNotificationsInGroup', 'We were unable to retrieve the notifications.'],
  ['getNotificationActorsInGroup', 'We were unable to retrieve the notification details.'],
  ['getOnboardingState', 'We were unable to retrieve the onboarding state.'],
  ['getOnboardingStateAndAuthToken', 'We were unable to retrieve the onboarding state.'],
  ['getThread', 'We were unable to retrieve the thread.'],
  ['getUnseen', 'We were unable to retrieve the unseen notifications.'],
  ['getUser', 'We were unable to retrieve the user.'],
  ['getUserQuibs', 'We were unable to retrieve the quibs.'],
  ['getUserPreferences', 'We were unable to retrieve the user preferences.'],
  ['getVerifications', 'We were unable to retrieve the verifications.'],
  ['searchUsers', 'We were unable to retrieve the users.'],
]);

/**
 * Wording for endpoints without an entry above; one listed in both maps would never reach this
 * one.
 */
const missing = new Map([
  ['getChannel', "This channel doesn't exist."],
  ['getSignedKeyRequest', "This request doesn't exist."],
  ['getStarterPack', "This starter pack doesn't exist."],
]);

/** For a page that was deleted, or never existed: a retry can't help. Reads with a description above keep that. */
export const describeMissing = (error: unknown) => {
  // `getErrorDescription` has already returned for listed endpoints, so the last check matters to
  // those who call this directly.
  if (!isVellomireApiError(error) || !isMissing(error) || descriptions.has(error.endpointName))
    return undefined;
  // A missing `getChannel` gives its own sentence, while an endpoint in neither map gives the
  // general one.
  return missing.get(error.endpointName) ?? 'This page does not exist.';
};

/** There was no response, so the connection is the likely cause. */
export const isConnectionError = (error: unknown) => isVellomireApiError(error) && error.status === undefined;

/** A user-facing description of what failed to load; empty for connection errors. */
export const getErrorDescription = (error: unknown) => {
  if (isVellomireApiError(error)) {
    const description = descriptions.get(error.endpointName);
    // Comes before the connection check, so a `getUser` without a response still says that the
    // user couldn't be retrieved, while a `getChannel` without one gives an empty string.
    if (description) return description;
    if (isConnectionError(error)) return '';
  }
  // A thrown string is shown to the user as it is.
  if (typeof error === 'string') return error;
  return describeMissing(error) ?? describeRemedy(error) ?? 'We encountered an unexpected error.';
};
