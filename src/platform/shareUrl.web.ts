/*
 * Resolves to one of two outcomes, shared or dismissed, and throws on a real failure; a copied
 * link counts as shared.
 */
import { setStringAsync } from 'expo-clipboard';
import { showNotice } from './notice';
import type { SharedAddress, ShareResult } from './sharedAddress';

/** The browser's share sheet; where it has none, the link goes to the clipboard. */
export const shareUrl = async ({ title, url }: SharedAddress): Promise<ShareResult> => {
  if (!('share' in navigator)) {
    if (!(await setStringAsync(url))) throw new Error('The link could not be copied');
    showNotice('Link copied to clipboard');
    return { action: 'sharedAction' };
  }
  try {
    await navigator.share({ title, url });
    return { action: 'sharedAction' };
  } catch (failure) {
    // Closing the share sheet rejects with an `AbortError`, which is the user's choice and not a
    // failure.
    if (failure instanceof Error && failure.name === 'AbortError') return { action: 'dismissedAction' };
    throw failure;
  }
};
