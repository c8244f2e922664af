/*
 * Lists the allowed countries and reports the chosen one through the onSelect callback in the
 * route params, then closes itself. It keeps no selection of its own: the current country comes
 * from the params and serves both to mark a row and to choose where the list starts.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { FlashList } from '@/components/lists/FlashList';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePop } from '@/routing/useNavigationMethods';
import { type Country, listCountries } from './countries';

const Separator = () => <View style={useTheme().atoms.borderB} />;

const CheckMark = () => <Octicons name="check" size={20} color={useTheme().colors.textSuccess} />;

/** How many rows show above the current country. */
const rowsAbove = 4;

type CountryRowProps = { country: Country; isCurrent: boolean; onPress: () => void };

/**
 * The label takes the place of the row's contents for screen readers, so it has to put the check
 * mark into words. The name is kept to one line because the row has a fixed height.
 */
const CountryRow = ({ country, isCurrent, onPress }: CountryRowProps) => (
  <Press
    accessibilityLabel={isCurrent ? `${country.name}, current country` : country.name}
    onPress={onPress}
    style={styles.row}
  >
    <Text2 size="xl">{country.emoji}</Text2>
    <Text2 size="lg" numberOfLines={1} style={styles.name}>
      {country.name}
    </Text2>
    {isCurrent && <CheckMark />}
  </Press>
);

const SelectCountryScreenContent = ({ route: { params } }: ScreenProps<'SelectCountry'>) => {
  const pop = usePop();
  const countries = listCountries(params.allowedCountyCodes);
  // This is -1 when no listed country matches. The list then starts at max(0, -1 - 4) = 0; index
  // 10 starts it at row 6, and index 2 at row 0.
  const currentIndex = countries.findIndex(({ code }) => code === params.currentCode);
  return (
    <FlashList
      data={countries}
      initialScrollIndex={Math.max(0, currentIndex - rowsAbove)}
      keyExtractor={({ code }) => code}
      renderItem={({ item }) => (
        <CountryRow
          country={item}
          isCurrent={item.code === params.currentCode}
          onPress={() => {
            // The caller gets the code before this screen closes, so its state is already updated
            // when it shows again.
            params.onSelect(item.code);
            pop();
          }}
        />
      )}
      ItemSeparatorComponent={Separator}
      contentContainerStyle={styles.list}
    />
  );
};

export const SelectCountryScreen = buildScreen(
  { name: 'SelectCountry', insetBottom: true },
  SelectCountryScreenContent,
);

/**
 * The name takes the free width, which pushes the check mark to the right edge of the row.
 */
const styles = StyleSheet.create({
  list: { paddingBottom: 50 },
  row: { height: 48, flexDirection: 'row', alignItems: 'center', gap: sizes.s3, paddingHorizontal: sizes.s4 },
  name: { flex: 1 },
});
