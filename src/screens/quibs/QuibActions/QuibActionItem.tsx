/*
 * Renders one numbered catalogue row that opens the installation screen for its action.
 */
import { StyleSheet, View } from 'react-native';
import type { CatalogueAction } from '@/api/records/QuibAction';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { hostOf } from '@/utilities/hostOf';
import { ActionTile } from './ActionTile';

/**
 * The rank is the list index plus one, so the first row reads "1.". The host is cut at its head
 * when too long, which keeps the end of the name, where the registered domain is, in view.
 */
export const QuibActionItem = ({ item, index }: { item: CatalogueAction; index: number }) => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  const { name, octicon: icon, description, actionUrl, action } = item;
  const { actionType, postUrl } = action;
  // A description decides the route: with one, the url alone is passed and the next screen fetches
  // the action. Without one, the four fields are passed and have to satisfy validateLegacyAction
  // there, so a name of 21 characters would open the invalid-action message.
  return (
    <Press
      hitSlop={0}
      onPress={() =>
        push('AddQuibAction', description ? { url: actionUrl } : { icon, name, postUrl, actionType })
      }
      style={[styles.row, atoms.borderB]}
      pressedStyle={{ backgroundColor: colors.bgHover }}
    >
      <ActionTile icon={icon} look="small" />
      <View style={styles.texts}>
        <View style={styles.title}>
          <Text2 size="lg" color="muted">
            {index + 1}.
          </Text2>
          <Text2 size="xl" weight="semibold" style={atoms.flex1}>
            {name}
          </Text2>
        </View>
        {!!description && <Text2>{description}</Text2>}
        <Text2 size="sm" color="muted" numberOfLines={1} ellipsizeMode="head">
          {hostOf(postUrl)}
        </Text2>
      </View>
    </Press>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: sizes.s3, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
  texts: { flex: 1, gap: 2 },
  title: { flexDirection: 'row', alignItems: 'baseline', gap: sizes.s1 },
});
