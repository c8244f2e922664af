/*
 * Draws the top of the send screen: its title and a row that tells who gets the payment. While
 * there is no target, the row is a text field for the query; once there is one, it becomes a
 * button with the target's label. Both the query and the target belong to the parent, so typing,
 * pasting and clearing only call back, and the row follows from the props that return.
 */
import { getStringAsync } from 'expo-clipboard';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import type { ApiWalletSendTarget } from '@/api/records/Wallet';
import { Press } from '@/components/buttons/Press';
import { TextInput } from '@/components/fields/TextInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { WalletScreenHeader } from '@/components/wallet/WalletScreenHeader';
import { trackError } from '@/errors/trackError';
import { targetLabel } from './targetRows';

type QueryProps = { query: string; setQuery: (query: string) => void };

const TargetField = ({ query, setQuery }: QueryProps) => {
  const { colors, atoms } = useTheme();
  const toast = useToast();
  // The clipboard's text replaces the whole query, which loses nothing because the button is shown
  // only while the query is empty. The error handler is the second argument of then, so it deals
  // with a failed clipboard read and not with an error from setQuery.
  const paste = () =>
    getStringAsync().then(setQuery, error => {
      trackError(error);
      toast.show('Failed to paste from clipboard');
    });
  return (
    <View style={[styles.row, atoms.borderB]}>
      <Text2 color="muted">To:</Text2>
      <TextInput
        variant="bare"
        value={query}
        onChangeText={setQuery}
        placeholder="Vellomire username or address"
        autoFocus
        autoComplete="off"
        autoCapitalize="none"
        autoCorrect={false}
        containerStyle={atoms.flex1}
        inputStyle={styles.input}
      />
      {!query && (
        <Press withHaptic onPress={paste} style={styles.paste}>
          <Octicons name="paste" color={colors.textAction} />
          <Text2 size="sm" weight="medium" color="primary">
            Paste
          </Text2>
        </Press>
      )}
    </View>
  );
};

/**
 * The whole row is one button. Its accessibility label joins the separate texts into one phrase
 * and adds what a press does, which the pencil alone tells only to those who see it.
 */
const ChosenTarget = ({ label, onPress }: { label: string; onPress: () => void }) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      withHaptic
      accessibilityLabel={`To: ${label}, change recipient`}
      onPress={onPress}
      style={[styles.row, atoms.borderB]}
    >
      <Text2 color="muted">To:</Text2>
      <Text2 color="primary" weight="medium" numberOfLines={1} style={atoms.flex1}>
        {label}
      </Text2>
      <Octicons name="pencil" color={colors.textMuted} />
    </Press>
  );
};

type Props = QueryProps & { target?: ApiWalletSendTarget; clearTarget: () => void };

/**
 * What remains in field is the query and its setter. Clearing the target mounts the text field
 * anew, so it takes the focus again.
 */
export const BuildHeader = ({ target, clearTarget, ...field }: Props) => {
  const viewer = useCurrentUser_UNSAFE();
  return (
    <>
      <WalletScreenHeader title="Send" />
      {target ? (
        <ChosenTarget label={targetLabel(target, viewer)} onPress={clearTarget} />
      ) : (
        <TargetField {...field} />
      )}
    </>
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    minHeight: 48,
    paddingHorizontal: sizes.s4,
  },
  input: { paddingHorizontal: 0 },
  paste: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1, minHeight: 44 },
});
