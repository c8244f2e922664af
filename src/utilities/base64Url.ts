export const base64ToBase64Url = (base64: string) =>
  base64.replaceAll('+', '-').replaceAll('/', '_').replaceAll('=', '');

/** The UTF-8 bytes of a text in base64url, without padding. */
export const base64UrlEncode = (text: string) =>
  base64ToBase64Url(
    btoa(Array.from(new TextEncoder().encode(text), byte => String.fromCharCode(byte)).join('')),
  );
