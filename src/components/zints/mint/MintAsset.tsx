/*
 * Holds what the minting sheets share: the picture and name of an asset, the view for a mint that
 * can't be made here, and the boundary around a sheet's content. When the content throws, the
 * boundary tracks the error and shows that same view, so the user still sees the asset and has a
 * button to its page. The button works through a hook that closes the sheet before it opens the
 * address.
 */
import { type PropsWithChildren, Suspense } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { fullWidth } from '@/components/images/fullWidth';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { useFailedReads } from '@/components/screen/useFailedReads';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { useCloseZintsPrompt } from '@/components/zints/ZintsPromptBoundary';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { isWebAddress } from '@/platform/openableAddress';
import type { MintWithZintsAsset } from '@/state/MintWithZintsSelectedAsset';

export const notAvailableText = 'Mint with zints is not available.';

/** What the sheet needs below the image. */
const detailsHeight = 340;

/**
 * Defined at module level so that it can be passed as an icon prop and stays the same component
 * between renders.
 */
export const LinkExternalIcon = (props: GlyphProps) => <Octicons name="link-external" {...props} />;

/** Closes the sheet and opens the mint's own page. */
export const useOpenMintPage = ({ externalLink = '' }: MintWithZintsAsset) => {
  const close = useCloseZintsPrompt();
  return () => {
    // The sheet closes whether or not a page opens. An address that `isWebAddress` turns down is
    // skipped, and a failure to open is tracked.
    close();
    if (isWebAddress(externalLink)) openAddress(externalLink).catch(trackError);
  };
};

export const MintAssetSummary = ({ asset }: { asset: MintWithZintsAsset }) => {
  const { colors } = useTheme();
  // The image may take what the window leaves above the details, but never less than 120. A window
  // 800 high allows 460; one of 400 would leave 60, so 120 is used.
  const maxHeight = Math.max(useWindowDimensions().height - detailsHeight, 120);
  // Any chain other than 'base' gets the `zora` icon and name.
  const isBase = asset.chain === 'base';
  // The fallback address serves twice: as the picture itself when `imageUrl` is null or undefined,
  // and as `fallbackSource`, where the placeholder steps in if the asset has no such address.
  return (
    <>
      <RemoteImage
        uri={asset.imageUrl ?? asset.imageFallbackUrl}
        fallbackSource={
          asset.imageFallbackUrl ? { uri: asset.imageFallbackUrl } : NFT_IMAGE_UNAVAILABLE_SOURCE
        }
        contentFit="contain"
        style={styles.picture}
        containerStyle={[
          styles.image,
          { aspectRatio: asset.imageAspectRatio, maxHeight, backgroundColor: colors.bgMuted },
        ]}
      />
      <View style={styles.title}>
        <Text2 size="lg" weight="semibold" numberOfLines={1} style={styles.fill} accessibilityRole="header">
          {asset.name}
        </Text2>
        <ChainImage chain={isBase ? 'base' : 'zora'} style={styles.chain} />
        <Text2 color="muted">{isBase ? 'Base' : 'Zora'}</Text2>
      </View>
    </>
  );
};

/** The view of a mint that is not on offer. */
export const MintWithZintsErrorBoundary = ({
  asset,
  message,
}: {
  asset: MintWithZintsAsset;
  /**
   * A missing or empty message gives the shared text. Either is cut to one line.
   */
  message?: string;
}) => {
  // In spite of its name this component catches nothing. It is a plain view that can be rendered
  // directly, and the catching is done by `MintPromptBoundary`.
  const { colors, atoms } = useTheme();
  const openPage = useOpenMintPage(asset);
  return (
    <BottomSheetContentContainer>
      <MintAssetSummary asset={asset} />
      <View style={[styles.message, atoms.border]}>
        <Octicons name="question" size={16} color={colors.textMuted} />
        <Text2 size="sm" color="muted" numberOfLines={1} style={styles.fill}>
          {message || notAvailableText}
        </Text2>
      </View>
      <ButtonV2 title="Mint" IconRight={LinkExternalIcon} onPress={openPage} />
    </BottomSheetContentContainer>
  );
};

/**
 * The error is passed on to `useFailedReads` but not shown; the view gets no message and so uses
 * its standard text.
 */
const Failure = ({ asset, error }: { asset: MintWithZintsAsset; error: unknown }) => {
  // So that the next opening sends the request again.
  useFailedReads(error);
  return <MintWithZintsErrorBoundary asset={asset} />;
};

/**
 * The asset is passed in and not loaded by the children, which is why the failure view can still
 * show it when their reads have failed. The error boundary lies outside Suspense, so it also
 * catches what a child throws when it resumes after loading.
 */
export const MintPromptBoundary = ({ asset, children }: PropsWithChildren<{ asset: MintWithZintsAsset }>) => (
  <ErrorBoundary onError={trackError} renderFailure={error => <Failure asset={asset} error={error} />}>
    <Suspense fallback={<LoadingIndicator style={styles.loading} />}>{children}</Suspense>
  </ErrorBoundary>
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  loading: { height: 300 },
  image: { ...fullWidth, borderRadius: sizes.s3, overflow: 'hidden' },
  // A browser doesn't stretch a picture between its edges.
  picture: { width: '100%', height: '100%' },
  title: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, paddingVertical: sizes.s3 },
  chain: { width: 18, height: 18 },
  message: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    padding: sizes.s3,
    marginBottom: sizes.s4,
    borderRadius: sizes.s2,
  },
});
