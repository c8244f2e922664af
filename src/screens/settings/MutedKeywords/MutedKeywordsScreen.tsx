/*
 * Lists the muted words and lets the user add, open or unmute them. The words come from the
 * useMutedKeywords query, and pressing one opens the editing screen with that word. Each row owns
 * its unmute action, so requests for different words run and fail separately. The list is not
 * edited locally: removal is left to the mutation hook.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useMutedKeywords, useRemoveMuteKeyword } from '@/api/settings/mutedKeywords';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useToast } from '@/components/toasts/useToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { usePush } from '@/routing/useNavigationMethods';
import { SettingsPage } from '../settingsLayout';

/**
 * Two press areas share the row: the word opens it for editing and the cross removes it, without
 * asking for confirmation. The caller passes isLast to leave out the border under the final row.
 */
const MutedKeywordRow = ({ keyword, isLast }: { keyword: string; isLast: boolean }) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const toast = useToast();
  const removeMuteKeyword = useRemoveMuteKeyword();
  // Created per row, so the action is tied to this row's keyword.
  const unmute = useAsyncAction(
    async () => {
      // Awaited first, so the event and the toast follow a successful removal. A rejection goes to
      // the failure toast instead.
      await removeMuteKeyword({ keyword });
      trackEvent(SharedAmpEvent.UnmuteKeyword, { keyword });
      toast.show(`Unmuted ${keyword}`, { placement: 'bottom' });
    },
    { onError: useFailureToast() },
  );
  // hitSlop is zero on both areas so that neither extends over its neighbour, where a tap meant
  // for editing could unmute the word.
  return (
    <View style={[styles.row, !isLast && atoms.borderB]}>
      <Press style={styles.word} hitSlop={0} onPress={() => push('MutedKeyword', { keyword })}>
        <Text2 numberOfLines={2}>{keyword}</Text2>
      </Press>
      <Press
        accessibilityLabel={`Unmute ${keyword}`}
        style={styles.remove}
        hitSlop={0}
        onPress={() => unmute.run()}
      >
        <Octicons name="x" size={18} color={colors.textMuted} />
      </Press>
    </View>
  );
};

const MutedKeywordsScreenContent = () => {
  // The result is read without a loading branch, so the hook has to provide data by the time it
  // returns.
  const { mutedKeywords } = useMutedKeywords().data.result;
  const push = usePush();
  // The keyword doubles as the React key, so it has to be unique in the list. With three words,
  // index 2 equals length minus 1 and that row loses its border. An empty array renders no rows,
  // and the empty state appears instead.
  return (
    <SettingsPage>
      <Text2 color="muted">
        When you mute words, you won’t see posts with those words in your home feed.
      </Text2>
      <View style={styles.add}>
        <ButtonV2 title="Add" onPress={() => push('MutedKeyword', {})} />
      </View>
      <View>
        {mutedKeywords.map(({ keyword }, index) => (
          <MutedKeywordRow key={keyword} keyword={keyword} isLast={index === mutedKeywords.length - 1} />
        ))}
      </View>
      {mutedKeywords.length === 0 && (
        <Empty justify="start" icon="mute" message="No keywords or phrases muted." />
      )}
    </SettingsPage>
  );
};

export const MutedKeywordsScreen = buildScreen({ name: 'MutedKeywords' }, MutedKeywordsScreenContent);

/**
 * The remove area is a 44 by 44 box with its icon aligned to the end, so the cross lines up with
 * the page edge while the area to press stays larger than the icon. The word takes the remaining
 * width.
 */
const styles = StyleSheet.create({
  add: { marginVertical: sizes.s2 },
  row: { flexDirection: 'row', alignItems: 'center' },
  word: { flex: 1, minHeight: 52, justifyContent: 'center' },
  remove: { width: 44, height: 44, alignItems: 'flex-end', justifyContent: 'center' },
});
