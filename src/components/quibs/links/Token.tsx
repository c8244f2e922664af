/*
 * Fills the wallet's TokenRow with a token embed, putting a copyable address below and a swap
 * action beside it. The disabled flag reaches both controls.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { TokenEmbed } from '@/api/records/QuibEmbeds';
import { CopyableAddress, SwapAction, TokenRow } from '@/components/wallet/TokenRow';
import { usePrefetchSwapIntentOnFocus } from '@/components/wallet/usePrefetchSwapIntentOnFocus';

/** A token's image, ticker and address, with its actions. */
export const Token = ({ token, disabled }: { token: TokenEmbed; disabled: boolean }) => {
  const { trackEvent } = useAnalytics();
  const { ca, ticker, imageUrl, chain, swapIntent } = token;
  // Runs on focus, ahead of any press on the swap action, whose opening is what the event below
  // reports.
  usePrefetchSwapIntentOnFocus(swapIntent);
  return (
    <TokenRow
      ticker={ticker}
      imageUrl={imageUrl}
      chain={chain}
      subtitle={<CopyableAddress token={token} disabled={disabled} />}
    >
      <SwapAction
        token={token}
        disabled={disabled}
        onOpen={() => trackEvent(SharedAmpEvent.PressSwapOnFeed, { ca, ticker })}
      />
    </TokenRow>
  );
};
