/** The base class of the app's own errors. Their messages are for reports and are never shown to users. */
export class VellomireError extends Error {
  /** The cause: usually an error, sometimes a string. */
  readonly error?: unknown;

  /**
   * The context's fields become properties of the error itself, so a caller reads `error.hash`
   * directly. They are copied after super, so a field called `message` would replace the message.
   */
  constructor(message: string, context: object = {}) {
    super(message);
    Object.assign(this, context);
  }
}

/**
 * Subclasses pass too, including those made by `failed`, since each has this class in its
 * prototype chain.
 */
export const isVellomireError = (value: unknown): value is VellomireError => value instanceof VellomireError;

/**
 * Goes by shape instead of instanceof, so an error created in another JavaScript realm is accepted
 * as well. Strings, null and objects without a text message are not.
 */
export const isError = (value: unknown): value is Error =>
  typeof value === 'object' &&
  value !== null &&
  'stack' in value &&
  'message' in value &&
  typeof value.message === 'string';

/**
 * Follows the causes of app errors recursively: a BookmarkError with the cause 'no address' gives
 * "Failed to update bookmark for quib (caused by no address)". A falsy cause is left out.
 */
export const stringifyError = (value: unknown): string => {
  try {
    if (isVellomireError(value))
      return value.error ? `${value.message} (caused by ${stringifyError(value.error)})` : value.message;
    // Errors go through String because JSON.stringify would skip their message and stack, which
    // aren't enumerable, and give "{}". Primitives and functions take the same path; null and
    // plain objects become JSON.
    return isError(value) || typeof value !== 'object' ? String(value) : JSON.stringify(value);
  } catch {
    // Reached when a conversion throws, as for a circular object, which then gives "[object
    // Object]".
    return Object.prototype.toString.call(value);
  }
};

/**
 * Adds the cause to a class's own fields, so any of these errors can wrap another.
 */
type Context<Fields> = Fields & { error?: unknown };

/** The context argument is optional when a class has no required fields. */
type Arguments<Fields> = object extends Fields ? [Context<Fields>?] : [Context<Fields>];

/**
 * The type that `failed` gives its classes. WrongClockError can be created without arguments
 * because it requires no field, while BookmarkError doesn't compile without a hash. The fields are
 * readonly on the instance.
 */
type FailureClass<Fields> = new (...context: Arguments<Fields>) => VellomireError & Readonly<Fields>;

/**
 * Creates the base class for one action's error: its message, and fields that identify the affected record.
 */
const failed = <Fields extends object = object>(
  message: string | ((fields: Fields) => string),
  Base = VellomireError,
) =>
  class extends Base {
    /**
     * Receives undefined when a class without required fields is created with no argument; the
     * default in VellomireError then turns it into an empty object.
     */
    constructor(context: Context<Fields>) {
      // A message function runs before the fields are on the instance, so it reads them from the
      // context. One that destructures its argument needs a class with a required field, or it
      // could be handed undefined.
      super(typeof message === 'string' ? message : message(context), context);
    }
  } as unknown as FailureClass<Fields>;

/** Storage refused a write or a deletion, as a browser does that may keep no data. */
export class SecureStorageError extends VellomireError {}

/**
 * Needs its own class because describeRemedy recognises it by instanceof, also when it is the
 * cause of another app error.
 */
export class WrongClockError extends failed('The clock is wrong') {}

/**
 * The field is called `hash` here; RequibError and UpdateQuibLikeError use `quibHash` instead, so
 * code that reads these fields must check for both.
 */
type Quib = { hash: string };
/**
 * Only the followed account is required, so the error can be created when the follower isn't
 * known.
 */
type Follow = { followerZun?: number; followeeZun: number };
/**
 * Both are optional, so a sign-up error can be created when neither is known.
 */
type Onboarding = { zun?: number; email?: string };

/** Sign-up errors identify the account. */
class VellomireOnboardingError extends VellomireError {}

/**
 * Adds the account fields to a class's own and puts VellomireOnboardingError in the prototype
 * chain, so one instanceof check covers the classes made here.
 */
const failedOnboarding = <Fields extends object = object>(
  message: string | ((fields: Onboarding & Fields) => string),
) => failed<Onboarding & Fields>(message, VellomireOnboardingError);

export class BookmarkError extends failed<Quib>('Failed to update bookmark for quib') {}
export class CheckForOverTheAirUpdateError extends failed(
  'Error checking for / downloading over-the-air update',
) {}
export class CreateFeedFollowError extends failed<{ feedKey: string }>('Error creating feed follow') {}
export class CreateFollowError extends failed<Follow>('Error creating follow') {}
export class DeleteFeedFollowError extends failed<{ feedKey: string }>('Error deleting feed follow') {}
export class DeleteFollowError extends failed<Follow>('Error deleting follow') {}
export class DeleteQuibError extends failed<Quib>('Failed to delete quib') {}
/**
 * Only `context` enters the message; the duplicate keys themselves stay on the error as a field.
 */
export class DuplicateKeyError extends failed<{ context: string; duplicates: readonly string[] }>(
  ({ context }) => `Duplicate keys encountered: ${context}`,
) {}
export class FailedToRestoreWalletError extends failed('Failed to restore wallet') {}
export class FakeError extends failed<{ simpleFoo?: unknown; complexFoo?: unknown }>(
  'This is a fake error for testing',
) {}
export class FinishInAppPurchaseError extends failed('Failed to finish in app purchase (fatal)') {}
export class ImageUploadError extends failed('Failed to upload image') {}
export class NavigatorNotReadyForDeepLinkError extends failed<{ url: string }>(
  'Navigator was not ready to navigate to deep link',
) {}
export class NavigatorNotReadyForPushNotificationError extends failed<{ type?: string }>(
  'Navigator was not ready to navigate to push notification',
) {}
export class NewQuibError extends failed('Failed to create quib') {}
export class OnboardingCreateAccountError extends failedOnboarding(
  'Onboarding error: Failed to create account',
) {}
/**
 * The step is required because the message is built from it: 'contacts_nudge' gives "Onboarding
 * error: Failed to refresh onboarding state at contacts_nudge".
 */
export class OnboardingRefreshOnboardingStateError extends failedOnboarding<{ step: string }>(
  ({ step }) => `Onboarding error: Failed to refresh onboarding state at ${step}`,
) {}
/**
 * Built with `failed`, not `failedOnboarding`, so it has no account fields and isn't a
 * VellomireOnboardingError.
 */
export class OnboardingStateError extends failed('Failed to fetch onboarding state (fatal)') {}
export class OnboardingSubmitEmailError extends failedOnboarding(
  'Onboarding error: Failed to submit email',
) {}
export class PrefetchAuthedResourcesError extends failed<{ zun?: number }>(
  'Failed to prefetch authed resources',
) {}
export class ReloadBundleError extends failed<{ ui: string }>('Error reloading bundle') {}
export class ReportQuibError extends failed<Quib>('Failed to report quib') {}
export class ReportUserError extends failed<{ reportedZun: number }>('Failed to report user') {}
export class RequibError extends failed<{ quibHash: string; zun?: number }>('Failed to requib') {}
export class StartInAppPurchaseError extends failed('Failed to start in app purchase (fatal)') {}
export class UndoRequibError extends failed<Quib>('Failed to undo requib') {}
export class UpdateChannelNotificationsError extends failed(
  'Failed to update channel notifications preferences',
) {}
export class UpdateLinkNotificationsError extends failed('Failed to update link notifications preferences') {}
export class UpdateQuibLikeError extends failed<{ quibHash: string }>('Error updating quib like') {}
export class UpdateUserVisibilityError extends failed('Failed to update user visibility') {}
export class VideoPreparationError extends failed('Failed to prepare video') {}
export class VideoStatusError extends failed('Failed to check video status') {}
export class VideoUploadError extends failed('Failed to upload video') {}

export class CouldNotImportWalletError extends failed('Could not import wallet') {}
export class CouldNotInitPasskeysError extends failed('Failed to initialize passkeys') {}
export class FetchSyncChannelError extends failed<{ channelId?: string }>(
  'Could not retrieve sync channel',
) {}
export class GenerateAuthTokenForV2MigrationError extends failed(
  'Error generating new auth token for v2 migration',
) {}
export class InAppNotificationUserPreferenceUpdateError extends failed(
  'Failed to update in-app notification user preference',
) {}
export class InAppPurchaseError extends failed<{ productId?: string }>(
  'Failed to trigger an in-app purchase',
) {}
export class InAppPurchaseNoOfferingFoundError extends failed(
  'Failed to trigger an in-app purchase as no offering found',
) {}
/**
 * describeRemedy tells the user to try again when it finds this class, so throwing a more general
 * error in its place would lose that advice.
 */
export class PaidForOtherAccountError extends failed('The payment belongs to another account') {}
export class PersistedAuthTokenInvalidError extends failed('Persisted auth token was not valid') {}
/**
 * Both counts are required and stay out of the message, which is the same for every instance.
 */
export class PrivateKeyOrMnemonicMissingError extends failed<{
  missingPrivateKeyCount: number;
  missingMnemonicCount: number;
}>('Private key or mnemonic missing when attempting to restore wallet') {}
export class PushNotificationUserPreferenceUpdateError extends failed(
  'Failed to update push notification user preference',
) {}
export class RegisterDevicePushTokenError extends failed<{ deviceId: string }>(
  'Error registering device push token',
) {}
export class ResultReturnedNullError extends failed<{ screenOrProviderId: string }>('Result returned null') {}
export class RetrievePersistedAuthTokenError extends failed('Error retrieving persisted auth token') {}
export class SignInWithMobileError extends failed('Could not sign in with mobile') {}
export class SignOutListenerError extends failed('One or more signout listeners rejected') {}
export class SyncLocationPermissionsError extends failed('Could not sync location permissions') {}
export class SyncPushNotificationsPermissionsError extends failed(
  'Could not sync push notification permissions',
) {}
export class UnregisterDevicePushTokenError extends failed<{ deviceId: string }>(
  'Error unregistering device push token',
) {}
export class UpdateStoredPassKeyError extends failed('Failed to update stored passkey') {}
export class UserDoesNotExistQRCodeSignInError extends failed(
  'User does not exist when trying to sign in with QR code',
) {}
