/*
 * Decides from a fixed set in the settings whether a counterparty counts as verified, and draws
 * the badge for it. The two are independent: the badge makes no check of its own.
 */
import { View } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Path, Svg } from '@/platform/svg';
import { verifiedSenderZuns } from '@/settings';

export const isVerifiedSender = ({ conversationCounterPartyZun }: { conversationCounterPartyZun: number }) =>
  verifiedSenderZuns.has(conversationCounterPartyZun);

const rosette =
  'M7.2 3.3a3 3 0 0 1 5.6 0a3 3 0 0 1 3.9 3.9a3 3 0 0 1 0 5.6a3 3 0 0 1-3.9 3.9a3 3 0 0 1-5.6 0a3 3 0 0 1-3.9-3.9a3 3 0 0 1 0-5.6a3 3 0 0 1 3.9-3.9z';

/**
 * The wrapper carries the label and the drawing is hidden, so a screen reader meets one image.
 */
export const VerifiedSenderBadge = () => {
  const { colors } = useTheme();
  return (
    <View role="img" aria-label="Verified">
      <Svg width={18} height={18} viewBox="0 0 20 20" aria-hidden>
        <Path d={rosette} fill={colors.actionPrimary} />
        <Path
          d="M6.8 10.3l2.3 2.3l4.1-5"
          fill="none"
          stroke={colors.bgAppStart}
          strokeWidth={1.6}
          strokeLinecap="round"
          strokeLinejoin="round"
        />
      </Svg>
    </View>
  );
};
