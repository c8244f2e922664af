const schemeOf = (address: string) => {
  try {
    return new URL(address).protocol;
  } catch {
    return undefined;
  }
};

const webSchemes = ['http:', 'https:'];
const linkSchemes = [...webSchemes, 'vellomire:'];
const openableSchemes = [...linkSchemes, 'mailto:'];

const has = (schemes: string[], address: string) => {
  const scheme = schemeOf(address);
  return scheme !== undefined && schemes.includes(scheme);
};

export const isWebAddress = (address: string) => has(webSchemes, address);

/** What a web view shows by itself, without any other app. */
export const isPageAddress = (address: string) => has([...webSchemes, 'about:', 'blob:', 'data:'], address);

export const isWebOrAppAddress = (address: string) => has(linkSchemes, address);

/** URLs are untrusted: only web, mail and app links may be opened. */
export const isOpenableAddress = (address: string) => has(openableSchemes, address);

const unsafeSchemes = ['javascript:', 'data:', 'file:', 'blob:', 'content:', 'intent:'];

/** Another app's way back to itself may have any scheme, except those that run code or reach local data. */
export const isReturnAddress = (address: string) =>
  schemeOf(address) !== undefined && !has(unsafeSchemes, address);
