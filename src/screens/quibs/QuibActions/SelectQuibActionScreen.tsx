/*
 * Lists the actions received as route params and reports the tapped one through the callback that
 * came with them, then closes. It keeps no state and changes nothing on the backend; the caller
 * decides what the chosen id means.
 */
import { ScrollView, StyleSheet } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePop } from '@/routing/useNavigationMethods';

/**
 * The rows come from the params and not from the user's context, so they show the list as it was
 * when the screen was opened.
 */
const SelectQuibAction = ({ route: { params } }: ScreenProps<'SelectQuibAction'>) => {
  const { atoms } = useTheme();
  const pop = usePop();
  // Reports the id before closing, so the form underneath already has the new choice when it
  // reappears.
  const select = (id: string) => {
    params.onSelect(id);
    pop();
  };
  return (
    <ScrollView contentContainerStyle={styles.list}>
      {params.quibActions.map(({ id, name, octicon }) => (
        <Press key={id} onPress={() => select(id)} style={[styles.row, atoms.borderB]}>
          <Octicons name={octicon} size={18} />
          <Text2 size="lg" numberOfLines={1} style={atoms.flex1}>
            {name}
          </Text2>
        </Press>
      ))}
    </ScrollView>
  );
};

/** Chooses the installed action that a new one replaces. */
export const SelectQuibActionScreen = buildScreen(
  { name: 'SelectQuibAction', insetBottom: true },
  SelectQuibAction,
);

const styles = StyleSheet.create({
  list: { paddingBottom: sizes.s4 },
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, height: 60, paddingHorizontal: sizes.s4 },
});
