/*
 * Lists the installed actions as draggable rows, followed by placeholder rows for the slots still
 * free. The order and the removals live in useInstalledActions, which changes its list before the
 * backend answers, so the rows here simply render what it returns. A finished drag goes to its
 * move, and a confirmed tap on the trash button goes to its remove. The free rows and the footer
 * button both lead to the catalogue.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import Sortable from 'react-native-sortables';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { quibActionsHelpUrl } from '@/settings';
import { ActionTile } from './ActionTile';
import { useInstalledActions } from './useInstalledActions';

/**
 * The numbers serve as React keys, and the length sets how many rows the screen fills. With two
 * actions installed, slice(2) leaves 3, 4 and 5 as free rows; with five or more it leaves none.
 */
const slots = [1, 2, 3, 4, 5];

/**
 * Wrapped as a component because ButtonV2 takes its icon as a component and supplies the props
 * itself. Kept at module level, so that its identity is stable between renders.
 */
const StackIcon = (props: GlyphProps) => <Octicons name="stack" {...props} />;

/**
 * Shared by installed and free rows, so that both have the same layout. Without an action the tile
 * stays empty and a faint placeholder replaces the name.
 */
const SlotLabel = ({ action }: { action?: QuibAction }) => {
  const { colors, atoms } = useTheme();
  return (
    <View style={styles.label}>
      <Octicons name="three-bars" size={18} color={colors.textFaint} />
      <ActionTile icon={action?.octicon} look="outlined" />
      <Text2
        size="lg"
        weight="medium"
        color={action ? 'default' : 'faint'}
        numberOfLines={1}
        style={atoms.flex1}
      >
        {action?.name ?? 'No action installed'}
      </Text2>
    </View>
  );
};

/**
 * The button shows a glyph without text, so the label is what a screen reader announces.
 */
const SlotButton = ({ glyph, label, onPress }: { glyph: string; label: string; onPress: () => unknown }) => {
  const { colors } = useTheme();
  return (
    <Press accessibilityLabel={label} onPress={onPress} style={styles.slotButton}>
      <Octicons name={glyph} size={24} color={colors.textFaint} />
    </Press>
  );
};

type ItemProps = { quibAction: QuibAction; onDelete: (quibAction: QuibAction) => Promise<void> };

const UserQuibActionsListItem = ({ quibAction, onDelete }: ItemProps) => {
  const { colors, atoms } = useTheme();
  // The deletion waits for the user's confirmation; declining ends the run without calling
  // onDelete.
  const { run: confirmRemoval } = useAsyncAction(async () => {
    const title = 'Are you sure you want to remove this action?';
    if (await askToConfirm({ title, confirm: 'Remove', isDestructive: true })) await onDelete(quibAction);
  });
  return (
    <View style={[styles.row, { backgroundColor: colors.bgAppStart }]}>
      {/* The button is outside the handle, or a slow tap on it would start a drag. */}
      <View style={atoms.flex1}>
        <Sortable.Handle>
          <SlotLabel action={quibAction} />
        </Sortable.Handle>
      </View>
      <SlotButton glyph="trash" label={`Remove ${quibAction.name}`} onPress={confirmRemoval} />
    </View>
  );
};

/**
 * The grid uses customHandle, so a drag starts from the Sortable.Handle inside a row and not from
 * its trash button. At the end of a drag, data is the list in its new order and toIndex is the
 * zero-based place of the moved action, which is what move expects. The free rows are outside the
 * grid and therefore can't be dragged or dropped on.
 */
const ActionsContent = () => {
  const { atoms } = useTheme();
  const { actions, move, remove } = useInstalledActions();
  const { triggerImpactAsync } = useHaptics();
  const push = usePush();
  const discover = () => push('DiscoverQuibActions');
  return (
    <>
      <ScrollView>
        <Text2 accessibilityRole="header" color="faint" style={styles.heading}>
          Installed
        </Text2>
        <Sortable.Grid
          data={actions}
          customHandle
          dragActivationDelay={100}
          enableActiveItemSnap={false}
          activeItemScale={1.05}
          inactiveItemOpacity={1}
          overDrag="vertical"
          keyExtractor={({ id }) => id}
          renderItem={({ item }) => <UserQuibActionsListItem quibAction={item} onDelete={remove} />}
          onDragStart={() => void triggerImpactAsync()}
          onDragEnd={({ data, toIndex }) => void move(data, toIndex)}
        />
        {slots.slice(actions.length).map(slot => (
          <View key={slot} style={styles.row}>
            <View style={atoms.flex1}>
              <SlotLabel />
            </View>
            <SlotButton glyph="chevron-right" label="Find an action" onPress={discover} />
          </View>
        ))}
      </ScrollView>
      <View style={[styles.footer, atoms.borderT]}>
        <ButtonV2
          title="Learn more"
          variant="tertiary"
          onPress={() => openAddress(quibActionsHelpUrl).catch(trackError)}
        />
        <ButtonV2 title="Discover actions" width="flex1" xPadding="sm" Icon={StackIcon} onPress={discover} />
      </View>
    </>
  );
};

/** The user's installed quib actions, to reorder and remove. */
export const ActionsScreen = buildScreen({ name: 'Actions' }, ActionsContent);

const styles = StyleSheet.create({
  heading: { paddingHorizontal: sizes.s4, paddingTop: sizes.s4, paddingBottom: sizes.s2 },
  row: { flexDirection: 'row', alignItems: 'center', paddingRight: sizes.s2, borderRadius: 12 },
  label: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingLeft: sizes.s4,
    paddingVertical: sizes.s2,
  },
  slotButton: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  footer: { flexDirection: 'row', gap: sizes.s2, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
});
