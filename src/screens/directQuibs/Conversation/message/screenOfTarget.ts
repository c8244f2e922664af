import { parseUniversalLink } from '@/routing/parseUniversalLink';
import { resolveUniversalLink } from '@/routing/resolveUniversalLink';
import { parseUrl } from '@/routing/urls';
import { webOrigin } from '@/settings';

/** The screen that an announcement's button leads to, if its target is one of the app's own. */
export const screenOfTarget = (target: string) => {
  const link = parseUniversalLink(target);
  if (!link || parseUrl(link.url)?.origin !== parseUrl(webOrigin)?.origin) return undefined;
  const resolution = resolveUniversalLink(link);
  return resolution && resolution.type !== 'prompt' ? resolution : undefined;
};
