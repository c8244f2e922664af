/*
 * Provides the layout and the wallet gate for debug pages: a padded scrolling column, evenly
 * spaced blocks with an optional heading, and rows that pair a label with a control. For anyone
 * who isn't an admin the gate renders null, so the wrapped children don't mount and their hooks
 * don't run.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { FormScrollView } from '@/components/screen/FormScrollView';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { ConnectedWalletProvider } from '@/components/wallet/ConnectedWalletProvider';
import { useIsAdmin } from '@/state/useIsAdmin';

/** Nobody holds its key, so test transactions go there. */
export const burnAddress = '0x000000000000000000000000000000000000dEaD';

/** For admins only; the review sheet names the app itself as the requester. */
export const AdminWallet = ({ children }: PropsWithChildren) =>
  useIsAdmin() ? <ConnectedWalletProvider>{children}</ConnectedWalletProvider> : null;

export const Column = ({ children }: PropsWithChildren) => (
  <FormScrollView contentContainerStyle={styles.column}>{children}</FormScrollView>
);

/**
 * The double negation turns a missing or empty title into false, so there is no heading and no
 * bare string among the View's children.
 */
export const Block = ({ title, children }: PropsWithChildren<{ title?: string }>) => (
  <View style={styles.block}>
    {!!title && (
      <Text2 accessibilityRole="header" size="lg" weight="semibold">
        {title}
      </Text2>
    )}
    {children}
  </View>
);

/**
 * Only the label has flex: 1, so it takes the width the children leave free and pushes them to the
 * end of the row.
 */
export const LabeledRow = ({ label, children }: PropsWithChildren<{ label: string }>) => (
  <View style={styles.row}>
    <Text2 color="muted" style={styles.label}>
      {label}
    </Text2>
    {children}
  </View>
);

const styles = StyleSheet.create({
  column: { padding: sizes.s4 },
  block: { gap: sizes.s3 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  label: { flex: 1 },
});
