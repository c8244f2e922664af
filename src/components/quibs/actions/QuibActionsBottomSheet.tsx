import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useBottomSheetModal } from '@/components/sheets/useBottomSheetModal';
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
  const { colors, styles } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { dismiss } = useBottomSheetModal();
  const push = usePush();

  const leaveFor = (next: () => unknown) => () => {
    dismiss();
    next();
  };
  const row = [own.row, styles.borderT];
  return (
    <View style={{ paddingBottom: bottom }}>
      <View style={own.header}>
        <Text2 accessibilityRole="header" size="lg" color="faint">
          Actions
        </Text2>
        <Press
          accessibilityLabel="Manage actions"
          hitSlop={hitSlop}
          onPress={leaveFor(() => push('Actions'))}
        >
          <Octicons name="gear" size={24} color={colors.textFaint} />
        </Press>
      </View>
      {actions.map(action => (
        <Press key={action.id} style={row} onPress={leaveFor(() => takeAction(action))}>
          <Octicons name={action.octicon} size={24} />
          <Text2 size="lg" weight="semibold" numberOfLines={1} style={own.label}>
            {action.name}
          </Text2>
        </Press>
      ))}
      {!actions.length && (
        <Press
          accessibilityRole="link"
          style={row}
          onPress={leaveFor(() => openAddress(quibActionsHelpUrl).catch(logErrorInDevOnly))}
        >
          <Text2 color="faint" style={own.label}>
            No actions installed yet. <Text2 color="primary">Learn more</Text2>
          </Text2>
          <Octicons name="arrow-right" size={16} color={colors.textLink} />
        </Press>
      )}
      <Press accessibilityRole="link" style={row} onPress={leaveFor(() => push('DiscoverQuibActions'))}>
        <Text2 color="primary" style={own.label}>
          Discover more actions
        </Text2>
        <Octicons name="arrow-right" size={16} color={colors.textLink} />
      </Press>
    </View>
  );
};

const own = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: sizes.s4,
    paddingTop: sizes.s1,
    paddingBottom: sizes.s3,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 52,
    paddingHorizontal: sizes.s4,
  },
  label: { flex: 1 },
});
