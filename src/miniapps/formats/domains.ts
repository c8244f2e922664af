/** Only these are ever loaded as mini apps. */
export const isSecureUrl = (url: unknown): url is string =>
  typeof url === 'string' && url.startsWith('https://') && URL.canParse(url);

/** Parses the identifier of an ERC-20 token, such as "eip155:8453/erc20:0x…". */
export const parseTokenId = (token: unknown) => {
  const [, chainId, address] = /^eip155:(\d+)\/erc20:(0x[\da-fA-F]{40})$/.exec(String(token)) ?? [];
  return chainId && address ? { chainId: Number(chainId), ca: address.toLowerCase() } : undefined;
};
