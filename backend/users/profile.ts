import { type AccountHandlers, HttpError } from '../core/handler';
import { userRecord } from './records';

/** Also used during sign-up, before the account is complete. */
export const profileHandlers: AccountHandlers = {
  updateUser: ({ input: { displayName, bio, pfp }, account, state }) => {
    const { person } = account;
    if (!person) throw new HttpError(400, 'no_zun');
    if (Buffer.byteLength(displayName ?? '') > 32) throw new HttpError(400, 'display_name_too_long');
    if (displayName !== undefined) person.displayName = displayName;
    if (bio !== undefined) person.bio = bio;
    if (pfp !== undefined) {
      person.pfpUrl = pfp;
      Object.assign(account.state, { hasSetupProfile: true, hasCompletedRegistration: true });
    }
    return { result: { user: userRecord(state, person, person) } };
  },
};
