/*
 * Lists the stored passkeys as menu rows in a bordered box, which grows with its rows up to a
 * limit and scrolls beyond it. A press hands the row's credential id to the parent, which runs the
 * sign-in and passes back the id of the busy row.
 */
import { FlatList, StyleSheet, View } from 'react-native';
import { Avatar } from '@/components/images/Avatar';
import { MenuItem } from '@/components/settings/MenuItem';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { StoredPasskey } from '@/cryptography/records';
import { resolveUsername } from '@/utilities/userNames';

/**
 * Used only for the height limit: 3.4 × 62 = 210.8, or three full rows and part of a fourth. It
 * isn't passed to MenuItem, so a change in the real row height must be repeated here.
 */
const rowHeight = 62;
const pictureSize = 42;
/** A cut-off row shows that the list scrolls. */
const maxVisibleRows = 3.4;

type PasskeyListProps = {
  passkeys: StoredPasskey[];
  /**
   * Undefined while no sign-in runs, so that no row shows a spinner.
   */
  busyId: string | undefined;
  onPasskeyPress: (credentialId: string) => unknown;
};

/**
 * The rows depend on busyId, which isn't part of data, so extraData tells the list to draw them
 * again when it changes. A passkey without a displayName shows its username as the name and has no
 * subtitle, which avoids showing the username twice.
 */
export const PasskeyList = ({ passkeys, busyId, onPasskeyPress }: PasskeyListProps) => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.box, atoms.border]}>
      <FlatList
        data={passkeys}
        extraData={busyId}
        keyExtractor={({ credentialId }) => credentialId}
        alwaysBounceVertical={false}
        style={{ maxHeight: maxVisibleRows * rowHeight }}
        renderItem={({ item: { credentialId, displayName, pfpUrl, ...user }, index }) => (
          <MenuItem
            name={displayName || resolveUsername(user)}
            subtitle={displayName ? resolveUsername(user) : undefined}
            icon={<Avatar pfpUrl={pfpUrl} diameter={pictureSize} />}
            iconWidth={pictureSize}
            slimPadding
            textSize="base"
            isLoading={credentialId === busyId}
            isLastItem={index === passkeys.length - 1}
            onPress={() => onPasskeyPress(credentialId)}
          />
        )}
      />
    </View>
  );
};

const styles = StyleSheet.create({ box: { borderRadius: 12, overflow: 'hidden' } });
