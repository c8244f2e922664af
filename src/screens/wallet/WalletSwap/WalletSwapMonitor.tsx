/*
 * Shows how a submitted swap is going: a symbol, a title, a sentence and, once there is a hash, a
 * link to the block explorer. The component keeps no state of its own. It passes the execution
 * from its props to statusOf, which turns the swap state and the quoted tokens into what is
 * displayed, and derives the link separately from the transaction hashes. A new state from the
 * parent therefore redraws the page, and the Close button pops the screen without touching the
 * swap.
 */
import { StyleSheet, View } from 'react-native';
import type { SwapTokenRecord } from '@/api/records/SwapQuote';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { ActivitySpinner } from '@/components/wallet/ActivitySpinner';
import { CircleIconBadge } from '@/components/wallet/CircleIconBadge';
import { AlertIcon, CheckIcon, CrossIcon } from '@/components/wallet/icons';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { usePop } from '@/routing/useNavigationMethods';
import { apiChainDisplayName, base, getTransactionExplorerUrl } from '@/wallet/chains';
import type { SwapExecution } from '@/wallet/swap/useExecuteSwap';
import { SwapPage } from './SwapPage';

const Ticker = ({ token }: { token: SwapTokenRecord }) => <Text2 weight="medium">{token.symbol}</Text2>;

const line = { color: 'muted', align: 'center' } as const;

/**
 * Both tokens come from the executed quote rather than from the form, so the texts name what was
 * really submitted.
 */
const statusOf = ({ swapState, quote, swapTxHash }: SwapExecution) => {
  const { sell, buy } = quote.price;
  const sold = <Ticker token={sell.token} />;
  const bought = <Ticker token={buy.token} />;
  // The receipt is that of the selling chain; a delivery on another one comes later.
  const delivery =
    buy.token.chain === sell.token.chain
      ? 'has been deposited into your wallet.'
      : `is on its way to your wallet on ${apiChainDisplayName(buy.token.chain)}.`;
  // Without a hash the swap was never sent, and there is nothing to track.
  switch (swapState === 'error' && !swapTxHash ? 'swap-reverted' : swapState) {
    case 'pending':
      return {
        symbol: <ActivitySpinner />,
        title: 'Swapping tokens...',
        text: (
          <Text2 {...line}>
            {bought} will be deposited into your wallet once the transaction is complete.
          </Text2>
        ),
      };
    // The sentence ends by chain: a purchase on the selling chain "has been deposited", one on
    // another chain is still "on its way", because this state speaks for the selling side alone.
    case 'succeeded':
      return {
        symbol: <CircleIconBadge variant="success" size="80" Icon={CheckIcon} />,
        title: "It's done!",
        text: (
          <Text2 {...line}>
            {bought} {delivery}
          </Text2>
        ),
      };
    // An 'error' without a swap hash lands here too, so selling USDC for ETH reads "USDC couldn't
    // be swapped to ETH".
    case 'approval-reverted':
    case 'swap-reverted':
      return {
        symbol: <CircleIconBadge variant="danger" size="80" Icon={CrossIcon} />,
        title: 'Swap failed',
        text: (
          <Text2 {...line}>
            {sold} couldn't be swapped to {bought}
          </Text2>
        ),
      };
    // Reached with a swap hash only. The outcome is unknown, so the text claims neither success
    // nor failure and points to the link built from that hash.
    case 'error':
      return {
        symbol: <CircleIconBadge variant="warn" size="80" Icon={AlertIcon} />,
        title: 'Error tracking transaction',
        text: <Text2 {...line}>Use the link below to track.</Text2>,
      };
  }
};

export const WalletSwapMonitor = (execution: SwapExecution) => {
  const pop = usePop();
  const { quote, swapState, approvalTxHash, swapTxHash } = execution;
  const { symbol, title, text } = statusOf(execution);
  // The swap's own hash wins as soon as it exists; before that the link leads to the approval.
  const hash = swapTxHash ?? approvalTxHash;
  // The selling token's chain picks the explorer, also for a purchase on another chain. A token
  // record without a chainId counts as one on Base.
  const url = hash && getTransactionExplorerUrl({ hash, chainId: quote.price.sell.token.chainId ?? base.id });

  return (
    <SwapPage
      button={
        <ButtonV2
          title="Close"
          textSize="lg"
          variant={swapState === 'pending' ? 'secondary' : 'primary'}
          onPress={() => pop()}
        />
      }
    >
      <View aria-live="polite" style={styles.status}>
        {symbol}
        <Text2 size="xl" weight="semibold" align="center" accessibilityRole="header">
          {title}
        </Text2>
        <View style={styles.text}>{text}</View>
        <View style={styles.link}>
          {!!url && (
            <Press
              withHaptic
              accessibilityRole="link"
              hitSlop={hitSlop}
              onPress={() => openAddress(url).catch(trackError)}
            >
              <Text2 color="primary">View transaction</Text2>
            </Press>
          )}
        </View>
      </View>
    </SwapPage>
  );
};

/**
 * The link's box keeps its minimum height while empty, so a hash that arrives later hardly moves
 * the centred column.
 */
const styles = StyleSheet.create({
  status: {
    minHeight: 414,
    marginVertical: 'auto',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s3,
  },
  text: { width: 236 },
  link: { minHeight: 20 },
});
