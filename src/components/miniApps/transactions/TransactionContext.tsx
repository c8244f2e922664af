/*
 * Shows the user what a transaction is about to involve: the frame's domain, the chain and the
 * account. These come in as props, while the button for switching wallets works on the preferred
 * wallet.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ChainImage } from '@/components/wallet/ChainImage';
import { shortenDomain } from '@/components/wallet/review/texts';
import { logErrorInDevOnly } from '@/errors/devLog';
import { frameDomainOf } from '@/miniapps/olderFrames/frameLayout';
import { formatEthAddress } from '@/utilities/text';
import { findChainByKey } from '@/wallet/chains';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';

/**
 * `chain` is the key of a chain, not its id. A key that isn't found is shown as "Unknown chain".
 */
export type TransactionContextProps = { frameUrl: string; chain: string; address?: string };

/**
 * The border lies on top of each row except the first, so there are lines between the rows but
 * none above them.
 */
const Row = ({ label, isFirst, children }: PropsWithChildren<{ label: string; isFirst?: boolean }>) => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.row, !isFirst && atoms.borderT]}>
      <Text2 color="faint">{label}</Text2>
      <View style={styles.value}>{children}</View>
    </View>
  );
};

/**
 * A long domain loses its start and not its end, because the end tells whom it belongs to.
 */
export const TransactionContext = ({ frameUrl, chain, address = '' }: TransactionContextProps) => {
  const { colors } = useTheme();
  // "Switch" is left out for the type 'brimlark'. A failed or abandoned `connect` is just logged,
  // and the current account stays on display.
  const { type, connect } = usePreferredWallet();
  return (
    <View>
      <Row label="Domain" isFirst>
        <Text2 numberOfLines={1} ellipsizeMode="head">
          {shortenDomain(frameDomainOf(frameUrl))}
        </Text2>
      </Row>
      <Row label="Chain">
        <ChainImage chain={chain} />
        <Text2>{findChainByKey(chain)?.name ?? 'Unknown chain'}</Text2>
      </Row>
      <Row label="Address">
        <Text2>{formatEthAddress(address)}</Text2>
        {type !== 'brimlark' && (
          <Press onPress={() => connect().catch(logErrorInDevOnly)} style={styles.switch}>
            <Text2 color="primary">Switch </Text2>
            <Octicons name="arrow-right" size={14} color={colors.textAction} />
          </Press>
        )}
      </Row>
    </View>
  );
};

/**
 * A value takes up at most 75% of its row, which leaves room for the label beside a long domain.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 44 },
  value: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, maxWidth: '75%' },
  switch: { flexDirection: 'row', alignItems: 'center' },
});
