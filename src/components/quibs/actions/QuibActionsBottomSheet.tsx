/*
 * Fills the sheet that lists the installed quib actions, with links to manage them and to discover
 * more. The entries are turned into button options, and each handler goes through `leaveFor`,
 * which closes the sheet first and then runs the action, navigates or opens the help page.
 */
import { StyleSheet, View } from 'react-native';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { logErrorInDevOnly } from '@/errors/devLog';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { quibActionsHelpUrl } from '@/settings';

/** Lets the user pick an installed action to run on a quib. */
export const QuibActionsBottomSheet = ({
  actions,
  takeAction,
}: {
  actions: readonly QuibAction[];
  takeAction: (quibAction: QuibAction) => unknown;
}) => {
  const { colors } = useTheme();
  const { close } = useSheet();
  const push = usePush();

  // Builds a press handler and doesn't call `next` until the press. The result of `next` is
  // dropped, so a promise that can reject has to be handled inside it, as `learnMore` does.
  const leaveFor = (next: () => unknown) => () => {
    close();
    next();
  };
  // Opening the address can fail; the error is caught here because no caller awaits the promise.
  const learnMore = () => openAddress(quibActionsHelpUrl).catch(logErrorInDevOnly);
  // `action` is captured per entry, so each button hands its own action to `takeAction`.
  const installed = actions.map(
    (action): ButtonGroupOption => ({
      id: action.id,
      label: action.name,
      icon: action.octicon,
      onPress: leaveFor(() => takeAction(action)),
    }),
  );
  // Stands in for the list when nothing is installed, so the first group has at least one button
  // and explains why it is otherwise empty.
  const none = {
    label: 'No actions installed yet. Learn more',
    icon: 'arrow-right',
    onPress: leaveFor(learnMore),
  };
  const discover = {
    label: 'Discover more actions',
    icon: 'arrow-right',
    onPress: leaveFor(() => push('DiscoverQuibActions')),
  };
  return (
    <BottomSheetContentContainer style={styles.content}>
      <View style={styles.header}>
        <Text2 accessibilityRole="header" size="lg" weight="semibold">
          Actions
        </Text2>
        <Press
          accessibilityLabel="Manage actions"
          hitSlop={hitSlop}
          onPress={leaveFor(() => push('Actions'))}
        >
          <Octicons name="gear" size={20} color={colors.textMuted} />
        </Press>
      </View>
      <ButtonGroup options={installed.length ? installed : [none]} />
      <ButtonGroup options={[discover]} />
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s3 },
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
