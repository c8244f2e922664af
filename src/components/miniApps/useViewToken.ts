/*
 * Looks a token up and shows its overview, or follows the URL that came with it if the token is
 * missing, can't be parsed or isn't found.
 */
import { useFetchToken } from '@/api/wallet/tokens';
import { parseTokenId } from '@/miniapps/formats/domains';
import { isWebAddress } from '@/platform/openableAddress';
import { currentScreen } from '@/routing/navigationActions';
import { usePush } from '@/routing/useNavigationMethods';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { findChainById } from '@/wallet/chains';

/**
 * Gives a falsy value for an unreadable id or an unknown chain, and then nothing is fetched.
 */
const parseToken = (token: unknown) => {
  const id = parseTokenId(token);
  const chain = id && findChainById(id.chainId);
  return chain && { chain: chain.key, ca: id.ca };
};

/** Opens a token's overview, or else the page that pointed at the token. */
export const useViewToken = () => {
  const fetchToken = useFetchToken();
  const push = usePush();
  const follow = usePossiblyNavigateOrOpenUrl();

  return async ({ url, token }: { url: string; token?: string }) => {
    const screen = currentScreen();
    const parsed = parseToken(token);
    // A failed fetch counts as not found, so the URL gets its turn.
    const found = parsed && (await fetchToken(parsed).catch(() => undefined));
    // People may have gone elsewhere meanwhile, such as to "Send".
    if (currentScreen() !== screen) return;
    // If neither case applies, nothing happens.
    if (found) push('TokenOverview', parsed);
    else if (isWebAddress(url)) follow({ url, openExternalInBrowser: true });
  };
};
