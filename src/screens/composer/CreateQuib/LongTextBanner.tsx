/*
 * Warns that the timeline will cut the active quib short, as long as the thread can still be
 * published under the long limit. Whether it applies is derived from the thread; just the
 * dismissal is state of its own.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useUserAppContext } from '@/state/UserAppContext';
import { quibByteLength } from '../quibLength';
import { useThreadValue } from './ComposerProvider';
import { activeText, canPublish } from './thread';

export const LongTextBanner = () => {
  const { colors, atoms } = useTheme();
  const { regularQuibByteLimit, longQuibByteLimit } = useUserAppContext();
  // The dismissal isn't tied to a quib: once closed, the banner stays away for the other quibs
  // too, until it is mounted anew.
  const [isDismissed, setIsDismissed] = useState(false);
  // The first comparison is strict. With a regular limit of 300, a text of 300 bytes shows nothing
  // and one of 301 shows the banner, unless canPublish refuses the thread.
  const isLong = useThreadValue(
    thread =>
      quibByteLength(activeText(thread)) > regularQuibByteLimit && canPublish(thread, longQuibByteLimit),
  );
  if (!isLong || isDismissed) return null;
  return (
    <View style={[styles.banner, atoms.roundedLg, { backgroundColor: colors.bgElevated }]}>
      <Text2 size="sm" color="muted" numberOfLines={2} style={atoms.flex1}>
        Only the first {regularQuibByteLimit} characters will be shown on the timeline
      </Text2>
      <Press accessibilityLabel="Dismiss" hitSlop={hitSlop} onPress={() => setIsDismissed(true)}>
        <Octicons name="x" size={16} color={colors.textMuted} />
      </Press>
    </View>
  );
};

const styles = StyleSheet.create({
  banner: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s2,
  },
});
