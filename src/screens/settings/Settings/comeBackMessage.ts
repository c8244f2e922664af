type WaysBack = {
  hasPhrase: boolean;
  /** The account was created here, and nobody has seen its phrase since. */
  isPhraseUnseen: boolean;
  hasPasskey: boolean;
  hasEmail: boolean;
};

const adviceFor = ({ hasPasskey, isPhraseUnseen }: WaysBack) => {
  if (hasPasskey) return 'Please check that you have one of them.';
  return isPhraseUnseen
    ? "You haven't seen it yet. Please save it first: it's in the settings, under Advanced."
    : 'Please check that you have it.';
};

/** What an account needs to sign in again. A passkey may be gone from the system's settings, unknown to the app. */
export const comeBackMessage = (ways: WaysBack) => {
  const { hasPhrase, hasPasskey, hasEmail } = ways;
  const phrase = hasPhrase ? 'your recovery phrase' : 'the recovery phrase you wrote down when you signed up';
  const needed = hasPasskey ? `your passkey or ${phrase}` : phrase;
  const recovery = hasEmail
    ? ' If not, you can ask for recovery by email. It brings back your account, but not the money in its wallet.'
    : '';
  return `To sign in again, you need ${needed}. ${adviceFor(ways)}${recovery}`;
};
