/*
 * Renders the segments of a text as strings and pressable elements. The hook takes the cached
 * segments and maps each link to a LinkRun, which leaves contracts to their own component and
 * sends the other kinds through useOpenLink. There the kind decides which event is tracked and
 * whether a screen is pushed or a URL opened.
 */
import { Dimensions, type StyleProp, type TextStyle } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent, StatsigAction } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getCloudflareImageUrl } from '@/components/images/imageAddresses';
import { TextWithPress } from '@/components/text/TextWithPress';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ContractAddressLink } from '@/components/wallet/ContractAddressLink';
import { parseUniversalLink } from '@/routing/parseUniversalLink';
import { usePush } from '@/routing/useNavigationMethods';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { type LinkifyInput, type LinkifyOptions, linkifyTextOnce, type TextSegment } from './linkifyText';

/**
 * Contracts are excluded because LinkRun returns before openLink could receive one, which keeps
 * the switch below exhaustive.
 */
type Link = Exclude<TextSegment, { kind: 'plain' | 'contract' }>;

const useOpenLink = () => {
  const push = usePush();
  const openUrl = usePossiblyNavigateOrOpenUrl();
  const { trackStatsigEvent } = useTrackEvent();
  const { trackEvent } = useAnalytics();

  return (link: Link) => {
    switch (link.kind) {
      case 'user':
        trackStatsigEvent({ action: StatsigAction.ClickGenericMention, user: link.name });
        return push('User', { username: link.name });
      case 'channel':
        trackStatsigEvent({ action: StatsigAction.ClickGenericChannelMention, channel: link.key });
        return push('Channel', { channelKey: link.key });
      case 'internal':
        trackStatsigEvent({ action: StatsigAction.ClickGenericIntLink, to: link.target });
        // If the link can't be parsed to a URL, its target is opened unchanged.
        return openUrl({ url: parseUniversalLink(link.target)?.url ?? link.target });
      case 'token':
        // Token links are reported through both trackers, unlike the other kinds.
        trackStatsigEvent({ action: StatsigAction.ClickQuibTokenLink, to: link.target });
        trackEvent(SharedAmpEvent.ClickTokenLink, { url: link.target });
        return openUrl({ url: link.target });
      case 'web':
        trackStatsigEvent({ action: StatsigAction.ClickGenericExtLink, url: link.target });
        return openUrl({ url: link.target });
    }
  };
};

const LinkRun = ({
  link,
  style,
}: {
  link: Exclude<TextSegment, { kind: 'plain' }>;
  style: StyleProp<TextStyle>;
}) => {
  // Hooks must run before the early return for contracts. Links are keyed by index, so the same
  // instance can change between a contract and another kind when the text changes.
  const openLink = useOpenLink();
  const { trackStatsigEvent } = useTrackEvent();
  if (link.kind === 'contract') {
    const track = () => trackStatsigEvent({ action: StatsigAction.ClickQuibCALink, to: link.target });
    return <ContractAddressLink address={link.address} style={style} onPressAnalyticsCallback={track} />;
  }
  return (
    <TextWithPress style={style} onPress={() => openLink(link)}>
      {link.shown}
    </TextWithPress>
  );
};

/**
 * Read once when the module loads, so image URLs stay the same when the window is resized or
 * rotated.
 */
const initialWindowWidth = Dimensions.get('window').width;

type Arguments = Omit<LinkifyInput, 'options'> & {
  options?: LinkifyOptions & { applyInvertedLinkStyles?: readonly StyleProp<TextStyle>[] };
};

/** A text as plain segments and pressable links, to be rendered inside a text element. */
export const useLinkifyText = ({ options, ...input }: Arguments) => {
  const { atoms } = useTheme();
  // The styles are taken out because the remaining options become part of the cache key; otherwise
  // the same text would be cached again for each style.
  const { applyInvertedLinkStyles = [], ...linkifyOptions } = options ?? {};
  const { segments, imageTargets, hasOnlyImages } = linkifyTextOnce({ ...input, options: linkifyOptions });
  // Inverted styles replace the theme's link colour instead of adding to it; an empty list keeps
  // the theme's.
  const linkStyle = applyInvertedLinkStyles.length ? [...applyInvertedLinkStyles] : atoms.colorLink;

  return {
    linkifiedText: segments.map((segment, index) =>
      segment.kind === 'plain' ? (
        segment.shown
      ) : (
        // biome-ignore lint/suspicious/noArrayIndexKey: text segments have no other identity
        <LinkRun key={`link-${index}`} link={segment} style={linkStyle} />
      ),
    ),
    hasOnlyImages,
    imageUrls: imageTargets.map(url => getCloudflareImageUrl({ url, windowWidth: initialWindowWidth })),
  };
};
