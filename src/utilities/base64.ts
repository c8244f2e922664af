import { base64, utf8 } from '@scure/base';

export const textToBase64 = (text: string) => base64.encode(utf8.decode(text));

/** Throws on anything but base64. */
export const base64ToText = (encoded: string) => utf8.encode(base64.decode(encoded));
