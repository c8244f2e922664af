/*
 * Lists the signer keys of connected apps and leads from a row to the screen that removes its key.
 * One query supplies the list's items and its pull-to-refresh. Removed signers stay in the list
 * but are dimmed, and the delete button appears only on rows that are neither removed nor marked
 * isBrimlarkSigner. The button itself changes nothing: it passes the public key to SignerRemove,
 * where the user confirms.
 */
import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSigners } from '@/api/connectedApps/signers';
import type { SignerRecord } from '@/api/records/ConnectedApps';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { PagedList } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { formatEthAddress } from '@/utilities/text';
import { ListIntro } from '../common/ListIntro';

const Signer = ({ signer: { name, publicKey, deletedAt, isBrimlarkSigner } }: { signer: SignerRecord }) => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  // Also stands in for a missing name in the delete button's accessibility label, so unnamed rows
  // can still be told apart by ear.
  const shortKey = formatEthAddress(publicKey);
  return (
    <View aria-disabled={!!deletedAt} style={[styles.row, atoms.borderT, !!deletedAt && styles.removed]}>
      <View style={styles.texts}>
        {!!name && (
          <Text2 weight="semibold" numberOfLines={1}>
            {name}
          </Text2>
        )}
        <Text2 size="sm" color="muted">
          {shortKey}
        </Text2>
      </View>
      {!isBrimlarkSigner && !deletedAt && (
        <Press
          accessibilityLabel={`Disconnect ${name || shortKey}`}
          style={styles.remove}
          onPress={() => push('SignerRemove', { publicKey })}
        >
          <Octicons name="trash" size={18} color={colors.textDanger} />
        </Press>
      )}
    </View>
  );
};

/**
 * Kept outside the component, like extractKey, so that its identity is the same on each render and
 * doesn't by itself give the list a reason to redraw its rows.
 */
const renderSigner = ({ item }: { item: SignerRecord }) => <Signer signer={item} />;
/**
 * Relies on a public key appearing only once in the list; a duplicate would give two rows the same
 * key.
 */
const extractKey = ({ publicKey }: SignerRecord) => publicKey;

const SignersScreenContent = () => {
  // Its flatData can be undefined, and the list then gets an empty array.
  const signers = useSigners();
  const { refreshControl } = usePullToRefreshInfinite(signers);
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(MobileAmpEvent.ViewSigners));
  return (
    <PagedList
      name="SignersScreen"
      items={signers.flatData ?? []}
      renderItem={renderSigner}
      keyExtractor={extractKey}
      ListHeaderComponent={
        <ListIntro>
          Connected apps can quib, like and requib on your behalf. Revoke access by tapping the delete button.
        </ListIntro>
      }
      emptyIcon="apps"
      emptyMessage="You haven't connected any apps yet."
      refreshControl={refreshControl}
      query={signers}
    />
  );
};

export const SignersScreen = buildScreen({ name: 'Signers' }, SignersScreenContent);

/**
 * The delete button is 44 points square around an 18-point icon, which leaves 13 points to touch
 * on each side, and it fits within the row's minimum height of 64.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: 64,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: sizes.s4,
    paddingRight: sizes.s1,
  },
  removed: { opacity: 0.5 },
  texts: { flex: 1, gap: 2 },
  remove: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
