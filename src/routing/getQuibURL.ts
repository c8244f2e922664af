import { webOrigin } from '@/settings';

const prefixLength = 10;

/** A quib's address on the web: short where the author has a name, by the whole hash where not. */
export const getQuibURL = ({ quibUsername, quibHash }: { quibUsername?: string; quibHash: string }) =>
  quibUsername
    ? `${webOrigin}/${quibUsername}/${quibHash.slice(0, prefixLength)}`
    : `${webOrigin}/~/conversations/${quibHash}`;
