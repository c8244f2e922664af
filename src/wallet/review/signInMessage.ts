import { hostnameOf } from '@/utilities/hostOf';

/** The site that an EIP-4361 message signs in to; undefined for any other message. */
export const signInSiteOf = (message: string) => {
  const [, authority] =
    /^\s*(?:[a-z][a-z\d+.-]*:\/\/)?(\S+) wants you to sign in with your Ethereum account:/i.exec(message) ??
    [];
  return authority && (hostnameOf(`https://${authority}`) || authority);
};
