/*
 * Turns a link embed into its preview. chooseLinkCard makes the whole decision from the embed, the
 * slim flag and whether the picture failed; the component then renders by the kind it returns.
 * Known pages go to their own card, which handles its own press. The two general kinds, large and
 * slim, share one Press here that tracks the click and opens the link.
 */
import { StyleSheet } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import type { UrlEmbed } from '@/api/records/QuibEmbeds';
import { Press } from '@/components/buttons/Press';
import { RemoteImage } from '@/components/images/RemoteImage';
import { Text } from '@/components/text/Text';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { clipped } from '@/platform/clipped';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { AppAttachment } from './AppAttachment';
import { BrimlarkSettingsAttachment } from './BrimlarkSettingsAttachment';
import { ChannelAttachment } from './ChannelAttachment';
import { ContractAddressAttachment } from './ContractAddressAttachment';
import { chooseLinkCard, type LinkCard } from './chooseLinkCard';
import { QuoteTweet } from './QuoteTweet';
import { SiteImage, siteImages } from './SiteImage';
import { StarterPackAttachment } from './StarterPackAttachment';
import { usePreviewPicture } from './usePreviewPicture';

/**
 * The picture's height comes with the card from chooseLinkCard, so sizing rules belong there. The
 * title is limited to two lines and the domain to one.
 */
const LargeCard = ({ card }: { card: Extract<LinkCard, { kind: 'large' }> }) => {
  const { colors, atoms } = useTheme();
  const textStyle = useQuibBodyTextStyle();
  return (
    <>
      <RemoteImage
        uri={card.picture}
        recyclingKey={card.picture}
        fallbackSource={siteImages.link}
        style={[
          styles.fullWidth,
          atoms.borderB,
          { backgroundColor: colors.bgAppEnd },
          { height: card.pictureHeight },
        ]}
      />
      <Box style={styles.words}>
        {/* Its end is what tells whose it is. */}
        <Text numberOfLines={1} ellipsizeMode="head" style={[textStyle, atoms.colorMuted]}>
          {card.domain}
        </Text>
        <Text numberOfLines={2} style={textStyle}>
          {card.title}
        </Text>
      </Box>
    </>
  );
};

/**
 * Shared by the remote picture, the site icon and the box around them, so the row keeps its size
 * whichever is shown. It must be declared above the StyleSheet.create call, which reads it while
 * the module loads.
 */
const thumbnailSize = 46;

/**
 * With no picture the site's icon takes its place. Without a title the subtitle stands alone and
 * is cut at its end, so the start of the address stays readable.
 */
const SlimRow = ({ card }: { card: Extract<LinkCard, { kind: 'slim' }> }) => {
  const { colors, atoms } = useTheme();
  const textStyle = useQuibBodyTextStyle();
  return (
    <Box style={styles.slim}>
      <Box style={[styles.thumbnail, atoms.border, { backgroundColor: colors.bgAppEnd }]}>
        {card.picture ? (
          <RemoteImage
            uri={card.picture}
            width={thumbnailSize}
            height={thumbnailSize}
            fallbackSource={siteImages.link}
          />
        ) : (
          <SiteImage icon={card.icon} size={thumbnailSize} />
        )}
      </Box>
      <Box style={styles.slimWords}>
        {card.title && (
          <Text numberOfLines={2} style={textStyle}>
            {card.title}
          </Text>
        )}
        {!!card.subtitle && (
          // A domain below a title, else the whole address.
          <Text
            numberOfLines={1}
            ellipsizeMode={card.title ? 'head' : 'tail'}
            style={[textStyle, atoms.colorMuted]}
          >
            {card.subtitle}
          </Text>
        )}
      </Box>
    </Box>
  );
};

/** A link preview: a dedicated card for known pages, otherwise a large image card or a compact row. */
export const OpenGraphQuibAttachment = ({
  urlEmbed,
  enforceSlimUrlEmbedRender = false,
  disabled = false,
  skipWrapperStyles = false,
  variant = 'default',
}: {
  urlEmbed: UrlEmbed;
  enforceSlimUrlEmbedRender?: boolean;
  disabled?: boolean;
  skipWrapperStyles?: boolean;
  variant?: 'default' | 'direct-quib';
}) => {
  const { atoms } = useTheme();
  const trackQuibClick = useTrackQuibClick();
  const openUrl = usePossiblyNavigateOrOpenUrl();
  const { openGraph: og } = urlEmbed;
  // Feeds the choice below: once the picture is reported as failed, chooseLinkCard can settle on a
  // card that doesn't depend on it.
  const hasPictureFailed = usePreviewPicture(og.image);
  const card = chooseLinkCard(urlEmbed, { enforceSlimUrlEmbedRender, hasPictureFailed });

  // The hooks above must stay ahead of this switch, because its cases return early and React needs
  // the same hooks on each render. After it, TypeScript has narrowed the card to large or slim; a
  // new kind without a case here would fail to type-check where SlimRow is given the card.
  switch (card.kind) {
    case 'channel':
      return <ChannelAttachment og={og} disabled={disabled} variant={variant} />;
    case 'xPost':
      // QuoteTweet requires strings, so a missing title or description becomes empty text.
      return (
        <QuoteTweet
          url={og.url}
          title={og.title ?? ''}
          tweet={og.description ?? ''}
          skipWrapperStyles={skipWrapperStyles}
          variant={variant}
        />
      );
    case 'app':
      // AppAttachment passes no url on, so its compact card is not pressable.
      return <AppAttachment og={og} />;
    case 'settings':
      return <BrimlarkSettingsAttachment og={og} disabled={disabled} />;
    case 'starterPack':
      return <StarterPackAttachment og={og} disabled={disabled} skipWrapperStyles={skipWrapperStyles} />;
    case 'contract':
      return (
        <ContractAddressAttachment
          token={card.token}
          disabled={disabled}
          skipWrapperStyles={skipWrapperStyles}
        />
      );
  }

  const open = () => {
    // Recorded before opening, so the click counts even if the link then fails to open.
    trackQuibClick({ type: QuibClickType.ExtLink });
    void openUrl({ url: og.url, openExternalInBrowser: true });
  };
  // skipWrapperStyles takes the margin and border off a slim row only; a large card keeps both.
  const isFramed = card.kind === 'large' || !skipWrapperStyles;
  return (
    <Press
      accessibilityRole="link"
      disabled={disabled}
      onPress={open}
      style={[styles.card, isFramed && [styles.spaced, atoms.border]]}
    >
      {card.kind === 'large' ? <LargeCard card={card} /> : <SlimRow card={card} />}
    </Press>
  );
};

const styles = StyleSheet.create({
  spaced: { marginTop: sizes.s2 },
  card: { minWidth: '100%', borderRadius: 12, ...clipped },
  fullWidth: { width: '100%' },
  words: { paddingHorizontal: sizes.s3, paddingVertical: 10, gap: 1 },
  slim: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s2 },
  thumbnail: {
    width: thumbnailSize,
    height: thumbnailSize,
    borderRadius: 10,
    ...clipped,
    alignItems: 'center',
    justifyContent: 'center',
  },
  slimWords: { flex: 1 },
});
