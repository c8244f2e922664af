import type { CallModule, CryptographyModule, InboxCalls, KeyCalls } from '../cryptographyModule';
import { createPasskeyCalls } from './passkeyCalls';

type Calls = Record<keyof CryptographyModule, (...args: unknown[]) => never>;

/** The cryptography module in JavaScript. The curve and cipher code loads when a key is first needed. */
export const createSoftwareModule = (): CallModule => {
  const passkeyCalls = createPasskeyCalls();
  let keyCalls: (KeyCalls & InboxCalls) | undefined;

  const loadKeyCalls = async () => {
    const { createKeyAndInboxCalls } = await import('./inboxCalls');
    keyCalls ??= createKeyAndInboxCalls();
    return keyCalls;
  };

  return async (name, ...args) => {
    const calls = name in passkeyCalls ? passkeyCalls : await loadKeyCalls();
    return (calls as unknown as Calls)[name](...args);
  };
};
