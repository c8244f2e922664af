/*
 * Lists the names the signed-in user owns and lets them pick another one. The names are split by
 * type into two sections, and a press on a name stores it and opens the global confirmation
 * prompt. No update is sent from here: the prompt gets the picked name and the cool-down, and
 * makes the change itself. The current name is read from the globally cached user, so the check
 * mark moves when that copy changes.
 */
import { useNavigation } from '@react-navigation/native';
import { type PropsWithChildren, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import type { OwnedUsername } from '@/api/records/AccountDetails';
import { useUserUsernames } from '@/api/users/accountDetails';
import { useGloballyCachedUser, useUser } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { EditorPage } from '@/components/fields/EditorPage';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { usernamesHelpUrl } from '@/settings';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { setUsernameConfirmationPromptKey } from '@/storage/promptKeys';
import { formatLongDuration } from '@/utilities/time';
import { SetUsernameConfirmationPrompt } from './SetUsernameConfirmationPrompt';

/**
 * Needs no props or state, so it lives outside the component and stays the same function across
 * renders.
 */
const renderHelpButton = () => (
  <HeaderIcon
    name="information-circle-outline"
    label="About usernames"
    size={20}
    onPress={() => void openAddress(usernamesHelpUrl)}
  />
);

type UsernameProps = { name: string; isCurrent: boolean; onPick: (name: string) => void };

/**
 * The current name is disabled, so `onPick` can't be called with it. The label says that it is
 * current, since the check mark alone would tell a screen reader nothing.
 */
const Username = ({ name, isCurrent, onPick }: UsernameProps) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      accessibilityLabel={isCurrent ? `@${name}, current username` : `@${name}`}
      disabled={isCurrent}
      onPress={() => onPick(name)}
      style={[styles.row, atoms.borderB]}
    >
      <Text2 numberOfLines={1} style={atoms.flex1}>
        @{name}
      </Text2>
      {isCurrent && <Octicons name="check" size={18} color={colors.textSuccess} />}
    </Press>
  );
};

const Section = ({ title, children }: PropsWithChildren<{ title: string }>) => (
  <View style={styles.section}>
    <Text2 accessibilityRole="header" color="muted" weight="semibold">
      {title}
    </Text2>
    {children}
  </View>
);

const AddEnsNameButton = () => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  return (
    <Press accessibilityLabel="Add ENS name" onPress={() => push('AddENSUsername')} style={styles.row}>
      <Octicons name="plus" size={16} color={colors.textLink} />
      <Text2 style={atoms.colorLink}>Add ENS name</Text2>
    </Press>
  );
};

const OwnedNames = ({ current }: { current: string | undefined }) => {
  // Without `usernames` the page still renders, with just the button for adding an ENS name. A set
  // `nextPossibleUpdateAt` counts as a running cool-down without a look at the clock, so the data
  // has to leave it out once the wait is over.
  const { usernames = [], nextPossibleUpdateAt, usernameUpdateLimitMillis } = useUserUsernames().data;
  const { showGlobalPrompt } = useGlobalPrompts();
  const [picked, setPicked] = useState<string>();

  // Both steps are needed: `picked` mounts the prompt with its name, and the key tells it to
  // present itself. `picked` stays set after the prompt closes, so picking the same name again
  // changes no state here and opens the prompt through the key alone.
  const pick = (name: string) => {
    setPicked(name);
    showGlobalPrompt({ key: setUsernameConfirmationPromptKey });
  };
  // Keeps the order of `usernames` and uses the name as the React key, so a name may occur only
  // once per type. With `ann` of type `lodix` and `ann.eth` of type `ens_l1`, each of the two
  // calls gives one row.
  const rowsOf = (wanted: OwnedUsername['type']) =>
    usernames
      .filter(({ type }) => type === wanted)
      .map(({ name }) => <Username key={name} name={name} isCurrent={name === current} onPick={pick} />);
  // Built ahead of the markup so that an empty list can drop its title too. The ENS section is
  // rendered even without names, because it holds the add button.
  const lodixRows = rowsOf('lodix');

  return (
    <>
      <EditorPage>
        {lodixRows.length > 0 && <Section title="Vellomire name">{lodixRows}</Section>}
        <Section title="ENS">
          {rowsOf('ens_l1')}
          <AddEnsNameButton />
        </Section>
      </EditorPage>
      {picked !== undefined && (
        <SetUsernameConfirmationPrompt
          username={picked}
          canSetUsername={!nextPossibleUpdateAt}
          canSetUsernameAgainAfter={formatLongDuration(usernameUpdateLimitMillis)}
        />
      )}
    </>
  );
};

const EditUsernameScreenContent = () => {
  const navigation = useNavigation();
  // A layout effect runs before the screen is painted, so the header doesn't first appear without
  // its button.
  useLayoutEffect(() => navigation.setOptions({ headerRight: renderHelpButton }), [navigation]);
  const { zun } = useCurrentUser_UNSAFE();
  // The global copy has the new name even if the refetch after a change fails.
  const user = useGloballyCachedUser({ fallback: useUser({ zun }).data.result.user });
  return <OwnedNames current={user.username} />;
};

export const EditUsernameScreen = buildScreen({ name: 'EditUsername' }, EditUsernameScreenContent);

const styles = StyleSheet.create({
  section: { marginBottom: sizes.s3 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, minHeight: sizes.s12 },
});
