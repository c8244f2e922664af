import { custodyBearerTitle, usernameProofDomain } from '@/api/client/custodyForms';
import { namesOwnSite } from '@/api/connectedApps/ownSite';
import { verificationDomain } from '@/api/users/verificationClaim';
import { isRegistrationText } from '@/wallet/embedded/signInMessage';
import { decodeMessage, signInSiteOf } from './signInMessage';

// What the app signs for its own backend and wallet service. With one of these signatures, whoever asked for it could
// claim the wallet, or log in to it.

const signInUri = /^URI:\s*(\S+)/gim;

export const isTextOfApp = (message: string) => {
  const text = decodeMessage(message).trim();
  if (isRegistrationText(text) || text.startsWith(custodyBearerTitle)) return true;
  const domain = signInSiteOf(message);
  if (!domain) return false;
  return namesOwnSite({ domain }) || [...text.matchAll(signInUri)].some(([, uri]) => namesOwnSite({ uri }));
};

/** A signature holds for its domain only, whatever the types and the message are called. */
export const isTypedDataOfApp = ({ domain }: { domain: { name?: string } }) =>
  domain.name === verificationDomain.name || domain.name === usernameProofDomain.name;
