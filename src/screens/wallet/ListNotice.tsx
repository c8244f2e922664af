/*
 * Shows a centred notice for wallet lists, with an optional icon and retry button, and builds the
 * first-load failure message on top of it.
 */
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

type Retry = () => unknown;

/**
 * The button appears only when a retry is given, so a notice with nothing to repeat, such as an
 * empty list, can omit it.
 */
export const ListNotice = ({ text, icon, retry }: { text: string; icon?: string; retry?: Retry }) => {
  const { colors } = useTheme();
  return (
    <View style={styles.notice}>
      {!!icon && <Octicons name={icon} size={32} color={colors.textFaint} />}
      <Text2 color="faint" align="center">
        {text}
      </Text2>
      {retry && <ButtonV2 title="Retry" variant="secondary" height="sm" onPress={() => void retry()} />}
    </View>
  );
};

/**
 * The message adds "your" itself, so these are bare nouns.
 */
type FailureProps = { of: 'tokens' | 'activity' | 'collections' | 'NFTs'; retry: Retry };

export const FirstLoadFailure = ({ of, retry }: FailureProps) => (
  <ListNotice
    icon="clock"
    retry={retry}
    text={`It's taking a little longer than usual to load your ${of}. Please check back shortly.`}
  />
);

const styles = StyleSheet.create({ notice: { alignItems: 'center', gap: sizes.s3, padding: sizes.s8 } });
