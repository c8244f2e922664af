import { FlashList } from '@shopify/flash-list';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePop } from '@/routing/useNavigationMethods';
import { type Country, listCountries } from './countries';

const Separator = () => <View style={useTheme().styles.borderB} />;

const CountryRow = ({ country, onPress }: { country: Country; onPress: () => void }) => (
  <Press accessibilityLabel={country.name} onPress={onPress} style={styles.row}>
    <Text2 size="xl">{country.emoji}</Text2>
    <Text2 size="lg" numberOfLines={1} style={styles.name}>
      {country.name}
    </Text2>
  </Press>
);

const SelectCountryScreenContent = ({ route: { params } }: ScreenProps<'SelectCountry'>) => {
  const pop = usePop();
  return (
    <FlashList
      data={listCountries(params.allowedCountyCodes)}
      keyExtractor={({ code }) => code}
      renderItem={({ item }) => (
        <CountryRow
          country={item}
          onPress={() => {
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

export const SelectCountryScreen = buildScreen({ name: 'SelectCountry' }, SelectCountryScreenContent);

const styles = StyleSheet.create({
  list: { paddingBottom: 50 },
  row: { height: 48, flexDirection: 'row', alignItems: 'center', gap: sizes.s3, paddingHorizontal: sizes.s4 },
  name: { flex: 1 },
});
