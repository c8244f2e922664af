import { PixelRatio, StyleSheet, useWindowDimensions, View } from 'react-native';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { useDataSaver } from '@/account/DataSaver';
import { Press } from '@/components/buttons/Press';
import { processMediasForRendering } from '@/components/images/imageAddresses';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { SkeletonPlaceholder } from '@/components/states/SkeletonPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useAsyncFlag } from '@/utilities/hooks';

export const SPACING = sizes.s3;

const useTileSize = (columns: number) => (useWindowDimensions().width - (columns + 1) * SPACING) / columns;

/** A list gives each column an equal share of its width; this shift makes all gaps, outer ones too, the same. */
const placeOf = (index: number, columns: number) => ({
  marginLeft: SPACING * (1 - (index % columns) / columns),
});

type Props = { imageUrl?: string; name?: string; columns: number; index: number; onPress: () => void };

export const NftItem = ({ imageUrl, name, columns, index, onPress }: Props) => {
  const { colors } = useTheme();
  const size = useTileSize(columns);
  const { shouldLoadLowerQualityImages, mode } = useDataSaver();
  const { connectionType } = useConnectionStatus();
  const isLowQuality = useAsyncFlag(shouldLoadLowerQualityImages, `${mode} ${connectionType}`);
  const [picture] = processMediasForRendering({
    medias: imageUrl ? [{ staticRaster: imageUrl, width: size, height: size }] : [],
    pixelDensity: PixelRatio.get(),
    blockAnimated: isLowQuality,
    useLowQualityImages: isLowQuality,
  });
  return (
    <Press
      withHaptic
      accessibilityLabel={name || 'Collectible'}
      onPress={onPress}
      style={[
        styles.tile,
        placeOf(index, columns),
        { width: size, height: size, backgroundColor: colors.bgFaint },
      ]}
    >
      <SimplerRemoteImage uri={picture?.thumbnail} width={size} height={size} />
      {!!name && (
        <View style={[styles.label, { maxWidth: size - sizes.s4, backgroundColor: colors.textDark }]}>
          <Text2 size="xs" weight="semibold" color="light" numberOfLines={1}>
            {name}
          </Text2>
        </View>
      )}
    </Press>
  );
};

export const NftItemsPlaceholder = ({ columns = 2, rows = 3 }: { columns?: number; rows?: number }) => {
  const size = Math.floor(useTileSize(columns));
  return (
    <View accessible accessibilityRole="progressbar" accessibilityLabel="Loading" style={styles.grid}>
      {[...Array(columns * rows).keys()].map(tile => (
        <SkeletonPlaceholder
          key={tile}
          style={[styles.tile, { width: size, height: size, marginLeft: SPACING }]}
        />
      ))}
    </View>
  );
};

const styles = StyleSheet.create({
  tile: { marginTop: SPACING, borderRadius: 12, overflow: 'hidden' },
  label: {
    position: 'absolute',
    left: sizes.s2,
    bottom: sizes.s2,
    paddingHorizontal: 6,
    paddingVertical: 2,
    borderRadius: 6,
  },
  grid: { flexDirection: 'row', flexWrap: 'wrap' },
});
