/*
 * Answers no to both questions and rejects when asked for a client, so callers get a failed
 * promise, not a synchronous throw.
 */
import type { ProtocolClient, ProtocolSettings } from './protocol';

// Browsers can't reach wallet apps.

export const isWalletAppInstalled = async (_protocol: string) => false;

export const openProtocolClient = async (_settings: ProtocolSettings): Promise<ProtocolClient> => {
  throw new Error('Wallet apps are not available in the browser');
};

export const handleWalletAppResponse = (_link: string) => false;
