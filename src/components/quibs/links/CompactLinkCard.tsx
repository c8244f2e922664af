/*
 * Supplies the frame and the small parts shared by the compact link cards. A caller passes the
 * left square and the text as children, often built from CardPicture and CardDescription, and the
 * frame decides whether the whole is pressable.
 */
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { clipped } from '@/platform/clipped';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';

/** A compact card for the app's own pages: a square image on the left and a short text. */
export const CompactLinkCard = ({
  square,
  url,
  disabled,
  children,
}: {
  square: ReactNode;
  /** The link to open; without it the card isn't pressable. */
  url?: string;
  /**
   * Matters only together with a url, since the plain box has no press to disable.
   */
  disabled?: boolean;
  children: ReactNode;
}) => {
  const { atoms } = useTheme();
  const openUrl = usePossiblyNavigateOrOpenUrl();
  // Built once so that the pressable and the plain card show the same content.
  const content = (
    <>
      {square}
      <Box style={styles.words}>{children}</Box>
    </>
  );
  const containerStyle = [styles.card, atoms.border];
  // An empty url counts as none as well.
  if (!url) return <Box style={containerStyle}>{content}</Box>;
  return (
    <Press
      accessibilityRole="link"
      disabled={disabled}
      onPress={() => openUrl({ url })}
      style={containerStyle}
    >
      {content}
    </Press>
  );
};

export const CardPicture = ({ image }: { image?: string }) => (
  <RemoteImage
    uri={image}
    width={64}
    height={64}
    fallbackSource={NFT_IMAGE_UNAVAILABLE_SOURCE}
    recyclingKey={image}
  />
);

/**
 * Missing or empty text renders nothing, so the title is centred alone instead of above a blank
 * line.
 */
export const CardDescription = ({ text }: { text?: string }) =>
  text ? (
    <Text2 size="xs" color="faint" numberOfLines={2}>
      {text}
    </Text2>
  ) : null;

/**
 * The fixed height equals the picture's 64, so text has to fit in it: hence the line limits on
 * titles and descriptions.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    height: 64,
    marginTop: sizes.s2,
    borderRadius: 12,
    ...clipped,
  },
  words: { flex: 1, justifyContent: 'center', paddingHorizontal: sizes.s3 },
});
