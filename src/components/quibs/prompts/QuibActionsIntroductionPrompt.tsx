/*
 * Presents quib actions in a sheet with two ways on: a help page and the screen for discovering
 * actions. The outer component ties the sheet to its storage key and supplies the event properties
 * of the selected quib, and the inner one draws the content. Unlike QuibPrompt, it sets no
 * condition on a quib being selected, because the text does not depend on one.
 */
import { StyleSheet, View } from 'react-native';
import { EventingProvider } from '@/analytics/EventingProvider';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { quibActionsHelpUrl } from '@/settings';
import { useQuibToTakeAction } from '@/state/QuibToTakeAction';
import { quibActionsIntroductionPromptKey } from '@/storage/promptKeys';

/**
 * A component of its own, rendered inside GlobalPrompt, because useSheet needs the surrounding
 * sheet in order to close it. The help button does not call close, so the sheet is still there
 * when the user returns from the page.
 */
const Introduction = () => {
  const { colors } = useTheme();
  const push = usePush();
  const { close } = useSheet();
  return (
    <BottomSheetContentContainer style={styles.content}>
      <View style={[styles.tile, { backgroundColor: colors.bgAction }]}>
        <Octicons name="apps" size={36} color={colors.textLight} />
      </View>
      <Text2 accessibilityRole="header" size="2xl" weight="bold" align="center">
        Introducing Actions
      </Text2>
      <Text2 size="lg" align="center">
        Start interacting with quibs in new ways.
      </Text2>
      <Text2 size="lg" align="center">
        Use actions with the <Octicons name="apps" size={18} /> icon on a quib.
      </Text2>
      <Text2 color="muted" align="center">
        You can install up to 5 actions at once.
      </Text2>
      <View style={styles.buttons}>
        <View style={styles.learnMore}>
          <ButtonV2
            title="Learn more"
            variant="tertiary"
            width="full"
            onPress={() => openAddress(quibActionsHelpUrl).catch(trackError)}
          />
        </View>
        <View style={styles.discover}>
          <ButtonV2
            title="Discover actions"
            width="full"
            onPress={() => {
              // Navigation is requested first and the sheet closed right after, with no wait
              // between them. QuoteQuibPrompt does the reverse, closing first and pushing after a
              // delay.
              push('DiscoverQuibActions');
              close();
            }}
          />
        </View>
      </View>
    </BottomSheetContentContainer>
  );
};

/** Explains quib actions to users who have none installed. */
export const QuibActionsIntroductionPrompt = () => {
  // Only the event properties are taken here; they let events from inside the sheet carry the
  // context in which the quib was shown.
  const { eventProps } = useQuibToTakeAction();
  return (
    <GlobalPrompt storageKey={quibActionsIntroductionPromptKey} withExtraShadow>
      <EventingProvider {...eventProps}>
        <Introduction />
      </EventingProvider>
    </GlobalPrompt>
  );
};

/**
 * The flex values split the row 2 to 3 after the gap is taken off: 300 points of remaining width
 * give 120 to the help button and 180 to the discover button. The tile's 36-point icon leaves 14
 * points on each side of its 64.
 */
const styles = StyleSheet.create({
  content: { alignItems: 'center', gap: sizes.s3 },
  tile: { width: 64, height: 64, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  buttons: { flexDirection: 'row', gap: sizes.s2, width: '100%', marginTop: sizes.s3 },
  learnMore: { flex: 2 },
  discover: { flex: 3 },
});
