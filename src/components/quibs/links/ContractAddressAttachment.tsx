/*
 * Makes a token card pressable as a whole and leads to the token's overview. Token draws the
 * content; this wrapper adds the frame, the analytics event, the navigation and a prefetch of the
 * token's links on focus.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { TokenEmbed } from '@/api/records/QuibEmbeds';
import { usePrefetchTokenLinks } from '@/api/wallet/tokens';
import { Press } from '@/components/buttons/Press';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { clipped } from '@/platform/clipped';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { Token } from './Token';

/** A link to a contract that the backend knows as a token. */
export const ContractAddressAttachment = ({
  token,
  disabled = false,
  skipWrapperStyles = false,
}: {
  token: TokenEmbed;
  /**
   * Goes to the outer Press and also to Token, which hands it on to its own copy and swap
   * controls.
   */
  disabled?: boolean;
  /**
   * Removes only the top margin; the border stays.
   */
  skipWrapperStyles?: boolean;
}) => {
  const { atoms } = useTheme();
  const navigate = useNavigate();
  const { trackEvent } = useAnalytics();
  const { ca, chain, ticker } = token;
  const prefetchTokenLinks = usePrefetchTokenLinks();
  useOnFocus(() => prefetchTokenLinks({ ticker: ca }), ca);

  const open = () => {
    trackEvent(SharedAmpEvent.PressTokenEmbedOnFeed, { ticker, ca });
    // The address and chain identify the token; the ticker is only reported and read out.
    navigate('TokenOverview', { ca, chain });
  };
  return (
    <Press
      accessibilityRole="link"
      accessibilityLabel={`Token ${ticker}`}
      disabled={disabled}
      onPress={open}
      pressedStyle={atoms.opacity75}
      style={[
        { width: '100%', borderRadius: 16, ...clipped },
        atoms.border,
        !skipWrapperStyles && { marginTop: sizes.s2 },
      ]}
    >
      <Token token={token} disabled={disabled} />
    </Press>
  );
};
