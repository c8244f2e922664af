import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { resolveUniversalLink } from './resolveUniversalLink';
import { getBrimlarkParsedUrl } from './urls';
import { useNavigationMethods, useUnmediatedNavigation } from './useNavigationMethods';
import { canOpen, useOpenResolution } from './useOpenResolution';

type FollowedLink = {
  url: string;
  openExternalInBrowser?: boolean;
  /** Overrides the link's own navigation method. */
  navMethod?: 'push' | 'navigate';
};

/** Follows a link: inside the app when it leads to one of its screens, else in the browser. */
export const usePossiblyNavigateOrOpenUrl = () => {
  const { batch } = useNavigationMethods();
  const actions = useUnmediatedNavigation({ isFromDeepLink: true });
  const openResolution = useOpenResolution();

  return ({ url, openExternalInBrowser = true, navMethod }: FollowedLink) => {
    const own = getBrimlarkParsedUrl(url);
    const resolution =
      own && resolveUniversalLink({ url, pathname: own.pathname, searchParams: own.searchParams });
    if (resolution && canOpen(resolution)) {
      batch(() => openResolution(resolution, actions, navMethod));
    } else if (openExternalInBrowser) {
      openAddress(url).catch(trackError);
    }
  };
};
