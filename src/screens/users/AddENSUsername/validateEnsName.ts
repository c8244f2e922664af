/*
 * Decides whether a text is an ENS name ending in .eth.
 */
import { normalize } from 'viem/ens';

const isEnsName = (name: string) => {
  try {
    // Needs at least one character before the ending, so "a.eth" passes and ".eth" doesn't.
    // normalize throws on names it can't accept, which counts as invalid.
    return /.\.eth$/.test(normalize(name));
  } catch {
    return false;
  }
};

export const validateEnsName = (name: string) =>
  isEnsName(name)
    ? { isValid: true }
    : { isValid: false, error: 'Enter a valid ENS name, like vellomire.eth' };
