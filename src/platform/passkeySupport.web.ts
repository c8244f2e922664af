import { isLocalBuild, webOrigin } from '@/settings';

export const arePasskeysSupported = () => 'PublicKeyCredential' in globalThis;

/** A browser refuses a relying party that the page doesn't belong to. */
export const getPasskeyDomain = () => (isLocalBuild ? location.hostname : new URL(webOrigin).hostname);
