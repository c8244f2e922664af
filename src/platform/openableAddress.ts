const schemeOf = (address: string) => {
  try {
    return new URL(address).protocol;
  } catch {
    return undefined;
  }
};

const webSchemes = ['http:', 'https:'];
const openableSchemes = [...webSchemes, 'mailto:', 'vellomire:'];

const has = (schemes: string[], address: string) => {
  const scheme = schemeOf(address);
  return scheme !== undefined && schemes.includes(scheme);
};

export const isWebAddress = (address: string) => has(webSchemes, address);

/** Addresses come from other people: whatever isn't a page, a mail or a link into the app stays closed. */
export const isOpenableAddress = (address: string) => has(openableSchemes, address);
