import { webOrigin } from '@/settings';

const prefixLength = 10;

/** A quib's web URL: the short form if the author has a username, otherwise with the full hash. */
export const getQuibURL = ({ quibUsername, quibHash }: { quibUsername?: string; quibHash: string }) =>
  quibUsername
    ? `${webOrigin}/${quibUsername}/${quibHash.slice(0, prefixLength)}`
    : `${webOrigin}/~/conversations/${quibHash}`;
