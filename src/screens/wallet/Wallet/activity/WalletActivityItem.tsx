/*
 * Draws one settled entry of the history, with its icon, what happened, to whom or what, and the
 * amounts, and also the title above a group of entries. The texts and amounts come ready-made from
 * the entry helpers; here they only get their look. Pressing a row opens the transaction in a
 * block explorer.
 */
import { StyleSheet, View } from 'react-native';
import type { ActivityEntry } from '@/api/records/Wallet';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';
import { getTransactionExplorerUrl } from '@/wallet/chains';
import { ActivityTokenIcon } from './ActivityTokenIcon';
import { amountLinesOf, getNameFromActivity, getTypeText } from './entryTexts';

export const ActivityGroupHeader = ({ title }: { title: string }) => (
  <Text2 size="sm" weight="semibold" color="faint" accessibilityRole="header" style={styles.title}>
    {title}
  </Text2>
);

/**
 * The keys are the look values that amountLinesOf returns, so a new look there needs an entry
 * here.
 */
const looks = {
  gain: { color: 'success', weight: 'medium' },
  loss: { weight: 'medium' },
  aside: { color: 'muted', size: 'sm' },
} as const;

/**
 * There may be no lines at all, as for a received NFT; the column is then empty and the texts take
 * its room.
 */
const ActivityValue = ({ item }: { item: ActivityEntry }) => (
  <View style={styles.amounts}>
    {amountLinesOf(item).map(({ text, look }, line) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a recycled row keeps its lines
      <Text2 key={line} {...looks[look]} align="right" numberOfLines={1}>
        {text}
      </Text2>
    ))}
  </View>
);

/**
 * A chain without a known explorer yields no URL, and the press then does nothing.
 */
const openInExplorer = ({ txHash, chainId }: ActivityEntry['transaction']) => {
  const url = getTransactionExplorerUrl({ hash: txHash, chainId: chainId ?? '' });
  if (url) openInAppBrowser(url).catch(trackError);
};

export const WalletActivityItem = ({ item }: { item: ActivityEntry }) => (
  <Press withHaptic style={styles.row} onPress={() => openInExplorer(item.transaction)}>
    <ActivityTokenIcon item={item} />
    <View style={styles.texts}>
      <Text2 weight="medium" numberOfLines={1}>
        {getTypeText(item.type, item.status)}
      </Text2>
      <Text2 size="sm" color="muted" numberOfLines={1}>
        {getNameFromActivity(item)}
      </Text2>
    </View>
    <ActivityValue item={item} />
  </Press>
);

/**
 * The amounts take at most 45% of the row, so a long number is cut off before it can squeeze out
 * the name.
 */
const styles = StyleSheet.create({
  title: { paddingHorizontal: sizes.s4, paddingTop: sizes.s4, paddingBottom: sizes.s1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 64,
    paddingHorizontal: sizes.s4,
  },
  texts: { flex: 1, gap: 2 },
  amounts: { maxWidth: '45%', gap: 2 },
});
