import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Circle, Path, Svg } from '@/platform/svg';
import { ChainImage } from './ChainImage';

type Face = { iconUrl?: string; symbol?: string; diameter: number };

type FungibleTokenIconProps = Face & {
  chain?: string;
  chainImageSize?: number;
  /** Shown in the corner when there is no chain. */
  badge?: ReactNode;
  imageBordered?: boolean;
};

const disc = (diameter: number) => ({ width: diameter, height: diameter, borderRadius: diameter / 2 });

const CircleQuestionIcon = ({ size, color }: { size: number; color: string }) => (
  <Svg width={size} height={size} viewBox="0 0 24 24" fill="none">
    <Circle cx={12} cy={12} r={10} stroke={color} strokeWidth={1.667} />
    <Path
      d="M9.1 9a3 3 0 0 1 5.8 1c0 2-2.9 3-2.9 3m0 4h.01"
      stroke={color}
      strokeWidth={1.667}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);

const FungibleTokenDefaultIcon = ({ symbol = '', diameter }: Face) => {
  const { colors } = useTheme();
  const [initial] = symbol;
  return (
    <View aria-hidden style={[styles.centered, disc(diameter), { backgroundColor: colors.bgLightPurple }]}>
      {initial ? (
        <Text2 size={diameter < 40 ? 'sm' : 'xl'} weight="semibold" color="primary">
          {initial.toUpperCase()}
        </Text2>
      ) : (
        <CircleQuestionIcon size={diameter * 0.6} color={colors.textMuted} />
      )}
    </View>
  );
};

const TokenFace = ({ iconUrl, symbol, diameter }: Face) => (
  <SimplerRemoteImage
    uri={iconUrl}
    width={diameter}
    height={diameter}
    lastResort={<FungibleTokenDefaultIcon symbol={symbol} diameter={diameter} />}
  />
);

/** A token's round picture, or its initial, with its chain or another badge in the corner. */
export const FungibleTokenIcon = ({
  iconUrl,
  symbol,
  diameter,
  chain,
  chainImageSize = 18,
  badge,
  imageBordered = false,
}: FungibleTokenIconProps) => {
  const { colors, atoms } = useTheme();
  const corner = chain ? <ChainImage chain={chain} style={disc(chainImageSize)} /> : badge;
  return (
    <View style={{ width: diameter + 2, height: diameter + 2 }}>
      <View
        style={[styles.clipped, styles.centered, disc(diameter), imageBordered && !!iconUrl && atoms.border]}
      >
        <TokenFace iconUrl={iconUrl} symbol={symbol} diameter={diameter} />
      </View>
      {!!corner && (
        <View style={[styles.corner, { borderColor: colors.bgAppStart, backgroundColor: colors.bgAppStart }]}>
          {corner}
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  centered: { alignItems: 'center', justifyContent: 'center' },
  clipped: { overflow: 'hidden' },
  corner: { position: 'absolute', right: -2, bottom: -2, borderWidth: 1.5, borderRadius: 9999 },
});
