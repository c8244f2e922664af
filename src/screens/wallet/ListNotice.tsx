import { StyleSheet, View } from 'react-native';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

export const ListNotice = ({ text, icon }: { text: string; icon?: string }) => {
  const { colors } = useTheme();
  return (
    <View style={styles.notice}>
      {!!icon && <Octicons name={icon} size={32} color={colors.textFaint} />}
      <Text2 color="faint" align="center">
        {text}
      </Text2>
    </View>
  );
};

export const FirstLoadFailure = ({ of }: { of: 'tokens' | 'activity' | 'collections' | 'NFTs' }) => (
  <ListNotice
    icon="clock"
    text={`It's taking a little longer than usual to load your ${of}. Please check back shortly.`}
  />
);

const styles = StyleSheet.create({ notice: { alignItems: 'center', gap: sizes.s3, padding: sizes.s8 } });
