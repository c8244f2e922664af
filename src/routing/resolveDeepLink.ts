import {
  navigate,
  push,
  resolveUnauthedUniversalLink,
  resolveUniversalLink,
  type UniversalLink,
  type UniversalLinkResolution,
} from './resolveUniversalLink';

const loginChannelIdParam = 'channel-id';

const pairingTypes: Record<string, 'mobile' | 'wallet' | 'web' | undefined> = {
  'login-mobile': 'mobile',
  'login-wallet': 'wallet',
  'login-web': 'web',
};

/** A camera reads pairing links from their code with the address of the API, where they lie below this path. */
export const withoutDeeplinks = ({ url, pathname, searchParams }: UniversalLink): UniversalLink => {
  if (!/^\/deeplinks(\/|$)/.test(pathname)) return { url, pathname, searchParams };
  const shortened = new URL(url);
  shortened.pathname = pathname.slice('/deeplinks'.length);
  return { url: shortened.href, pathname: shortened.pathname, searchParams };
};

/**
 * What a link opens that the platform opened the app with. It compares whole segments of the path: the profile of
 * somebody named "recovery-fan" is a profile.
 */
export const resolveDeepLink = (
  link: UniversalLink,
  { isSignedIn, hasCustodyAddress }: { isSignedIn: boolean; hasCustodyAddress: boolean },
): UniversalLinkResolution | 'walletConnected' | undefined => {
  const { pathname, searchParams } = link;
  const segments = pathname.split('/').filter(Boolean);
  const first = segments[0] ?? '';
  const query = (key: string) => searchParams.get(key) ?? undefined;
  const channelId = query(loginChannelIdParam);

  if (segments.at(-1) === 'wallet-connected' && hasCustodyAddress) return 'walletConnected';

  const type = pairingTypes[first];
  if (type) return push('OnboardingSignInAnotherDevice', { channelId, type });

  if (isSignedIn) {
    return segments.includes('signed-key-request')
      ? navigate('SignedKeyRequest', { token: query('token') ?? '', redirectUrl: query('redirectUrl') })
      : resolveUniversalLink(link) || undefined;
  }

  switch (first) {
    case 'login-desktop':
      return push('OnboardingSignInWithDesktopInitiate', { channelId });
    case 'start-recovery':
      return navigate('RecoveryStart', { token: query('token'), email: query('email') });
    case 'recovery':
      return navigate('RecoveryNotFound', { email: query('email') });
    default:
      return resolveUnauthedUniversalLink(link);
  }
};
