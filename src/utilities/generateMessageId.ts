import { getRandomValues } from 'expo-crypto';

/** 32 random hexadecimal digits. The sender chooses a message's id, so that a retry can't send it twice. */
export const generateMessageId = () =>
  Array.from(getRandomValues(new Uint8Array(16)), byte => byte.toString(16).padStart(2, '0')).join('');
