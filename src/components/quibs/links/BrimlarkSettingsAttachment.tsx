/*
 * Shows a settings link as a compact card with a gear in place of a picture. The page's
 * description fills the title line, and CompactLinkCard does the opening from the url it is
 * handed.
 */
import { StyleSheet, View } from 'react-native';
import type { OpenGraph } from '@/api/records/QuibEmbeds';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { CardDescription, CompactLinkCard } from './CompactLinkCard';

/**
 * When the description is this text, the generic second line is left out; with another
 * description, or none, it is shown.
 */
const ownDescription = 'Manage your account preferences';

/** A link to a page of the app's settings. */
export const BrimlarkSettingsAttachment = ({
  og: { url, description },
  disabled = false,
}: {
  og: OpenGraph;
  disabled?: boolean;
}) => {
  const { colors } = useTheme();
  return (
    <CompactLinkCard
      disabled={disabled}
      url={url}
      square={
        <View style={[styles.square, { backgroundColor: colors.bgHover }]}>
          <Octicons name="gear" size={32} color={colors.textMuted} />
        </View>
      }
    >
      <Text2 size="sm" weight="medium" numberOfLines={1}>
        {description}
      </Text2>
      {description !== ownDescription && <CardDescription text="Update your Brimlark settings" />}
    </CompactLinkCard>
  );
};

/**
 * Same 64 points as CardPicture and the card's height.
 */
const styles = StyleSheet.create({
  square: { width: 64, height: 64, alignItems: 'center', justifyContent: 'center' },
});
