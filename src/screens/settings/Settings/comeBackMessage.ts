type WaysBack = { hasPhrase: boolean; hasPasskey: boolean; hasEmail: boolean };

/** What an account needs to sign in again. A passkey may be gone from the system's settings, unknown to the app. */
export const comeBackMessage = ({ hasPhrase, hasPasskey, hasEmail }: WaysBack) => {
  const phrase = hasPhrase ? 'your recovery phrase' : 'the recovery phrase you wrote down when you signed up';
  const needed = hasPasskey ? `your passkey or ${phrase}` : phrase;
  const check = hasPasskey ? 'Please check that you have one of them.' : 'Please check that you have it.';
  const recovery = hasEmail ? ' If not, you can ask for recovery by email.' : '';
  return `To sign in again, you need ${needed}. ${check}${recovery}`;
};
