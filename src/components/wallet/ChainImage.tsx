import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { type ChainLogo, findChainByKey } from '@/wallet/chains';

/** A mark on a disc, on a 24 by 24 grid. It is filled unless it has a stroke width. */
type Logo = { disc: string; color: string; path: string; strokeWidth?: number };

const white = '#FFFFFF';

const logos: Record<ChainLogo, Logo> = {
  abstract: {
    disc: '#00C466',
    color: white,
    strokeWidth: 2.4,
    path: 'M12 5.5v4M6 9l3.5 2M18 9l-3.5 2M7.5 17.5 12 13.5l4.5 4',
  },
  arbitrum: {
    disc: '#213147',
    color: '#28A0F0',
    strokeWidth: 2.2,
    path: 'M6.5 16.5 11 6.5M10.5 17.5 14 9l3.5 7.5',
  },
  base: { disc: '#0052FF', color: white, path: 'M4.03 11.3a8 8 0 1 1 0 1.4H14.6v-1.4z' },
  degen: {
    disc: '#2B1A4F',
    color: '#A36EFD',
    path: 'M7.5 6.5h9l-.5 6H8zM4.5 13.5h15v1a3 3 0 0 1-3 3h-9a3 3 0 0 1-3-3z',
  },
  ethereum: {
    disc: '#7C65C1',
    color: white,
    path: 'M12 3.5l5.2 8.6L12 15.2l-5.2-3.1zM6.8 13.3 12 16.4l5.2-3.1L12 20.5z',
  },
  gnosis: {
    disc: '#04795B',
    color: white,
    strokeWidth: 1.6,
    path: 'M6.5 9a2.3 2.3 0 0 0 3.2 3.2zM17.5 9a2.3 2.3 0 0 1-3.2 3.2zM8 6.5l4 4 4-4M9.5 15.5 12 18l2.5-2.5',
  },
  optimism: {
    disc: '#FF0420',
    color: white,
    strokeWidth: 1.8,
    path: 'M5.5 11.3a2.5 2.5 0 0 1 5 0v1.4a2.5 2.5 0 0 1-5 0zM14 15.2V8.8h2.5a2 2 0 0 1 0 4H14',
  },
  polygon: {
    disc: '#8247E5',
    color: white,
    strokeWidth: 1.6,
    path: 'M10 10.5 8 9.5l-3 1.7v3.5l3 1.8 3-1.8 2-5.4 3-1.8 3 1.8v3.5l-3 1.7-2-1',
  },
  solana: {
    disc: '#000000',
    color: '#14F195',
    path: 'M8 7h10.5L16 9.5H5.5zM5.5 10.75H16l2.5 2.5H8zM8 14.5h10.5L16 17H5.5z',
  },
  zora: { disc: '#2B5DF0', color: '#FCB8D4', path: 'M10.5 8.5a4 4 0 1 1 8 0 4 4 0 0 1-8 0z' },
};

const LogoImage = ({ disc, color, path, strokeWidth }: Logo) => (
  <Svg width="100%" height="100%" viewBox="0 0 24 24" aria-hidden>
    <Circle cx={12} cy={12} r={12} fill={disc} />
    <Path
      d={path}
      fill={strokeWidth ? 'none' : color}
      stroke={strokeWidth ? color : 'none'}
      strokeWidth={strokeWidth}
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </Svg>
);

/** The badge of a chain, by the backend's chain key. `style` can resize it. */
export const ChainImage = ({ chain, style }: { chain: string; style?: StyleProp<ViewStyle> }) => {
  const { colors } = useTheme();
  const known = findChainByKey(chain);
  return (
    <View
      role="img"
      aria-label={known?.name ?? 'Unknown chain'}
      style={[styles.badge, { backgroundColor: colors.bgElevated }, style]}
    >
      {known ? (
        <LogoImage {...logos[known.logo]} />
      ) : (
        <Text2 size="xs" weight="bold" color="muted">
          ?
        </Text2>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  badge: {
    width: sizes.s4,
    height: sizes.s4,
    borderRadius: 9999,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
