/*
 * Draws the small centred notices that stand among the messages of a conversation: a day, the
 * words of a system message, a plea to update, and a divider above new messages. The first three
 * sit in a shared rounded box that takes its background from the theme; the divider draws its own
 * row instead. Nothing here holds state, so a notice changes only with its props, the theme or the
 * time label.
 */
import type { PropsWithChildren } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useTimeText } from '@/utilities/useTimeText';
import { dayLabel } from '../list/messageRows';
import type { SystemLineRun } from './systemLine';

/**
 * The caller's style comes last in the array, so its values win: the day marker's `betweenDays`
 * replaces the box's bottom margin of `s2` with `s5` and adds one on top.
 */
const Pill = ({ style, children }: PropsWithChildren<{ style?: StyleProp<ViewStyle> }>) => {
  const { dark, colors } = useTheme();
  return (
    <View style={[styles.pill, { backgroundColor: dark ? colors.bgPillActive : colors.bgAppEnd }, style]}>
      {children}
    </View>
  );
};

export const TimelineDateMarker = ({ messageServerTimestamp }: { messageServerTimestamp: number }) => {
  const label = useTimeText(() => dayLabel(messageServerTimestamp));
  return (
    <Pill style={styles.betweenDays}>
      <Text2 size="xs" align="center">
        {label}
      </Text2>
    </Pill>
  );
};

/**
 * `systemLine` puts at most one name in a line, which is why `zun` is unique enough to serve as
 * the key. The check is against undefined, so a zun of 0 would still be a link. In the light theme
 * a single run, such as "You pinned a message", is in the primary colour, while a line with a name
 * beside it stays in the default one, which sets the link apart.
 */
export const AnnouncementDirectQuib = ({ runs }: { runs: SystemLineRun[] }) => {
  const { dark, atoms } = useTheme();
  const navigate = useNavigate();
  return (
    <Pill>
      <Text2
        size="xs"
        align="center"
        numberOfLines={2}
        color={dark || runs.length > 1 ? 'default' : 'primary'}
      >
        {runs.map(({ text, zun }) =>
          zun === undefined ? (
            text
          ) : (
            <TextWithPress key={zun} style={atoms.colorLink} onPress={() => navigate('User', { zun })}>
              {text}
            </TextWithPress>
          ),
        )}
      </Text2>
    </Pill>
  );
};

export const NotSupportedDirectQuib = () => (
  <Pill>
    <Text2 size="sm" color="muted" align="center" numberOfLines={2}>
      Message is not supported — please update Brimlark
    </Text2>
  </Pill>
);

export const NewMessagesMarker = () => {
  const { atoms } = useTheme();
  const rule = <View style={[atoms.flex1, atoms.borderB]} />;
  return (
    <View style={[styles.marker, styles.betweenDays]}>
      {rule}
      <Text2 size="xs" color="faint">
        New messages
      </Text2>
      {rule}
    </View>
  );
};

const styles = StyleSheet.create({
  pill: {
    alignSelf: 'center',
    maxWidth: '90%',
    marginBottom: sizes.s2,
    paddingHorizontal: 10,
    paddingVertical: sizes.s1,
    borderRadius: 11,
  },
  betweenDays: { marginTop: sizes.s3, marginBottom: sizes.s5 },
  marker: { flexDirection: 'row', alignItems: 'center', gap: sizes.s4 },
});
