/*
 * Lays out a described notification: the icon on one side, and beside it avatars, heading, texts,
 * card and buttons, as far as the `Row` has them. Presses on avatars, heading links and buttons go
 * to `perform` with their own event properties, while a tap elsewhere on the row sends its event
 * itself and passes on only the action. A row with `shown` also reports that it was seen. Ages and
 * computed excerpts are refreshed through `useTimeText`.
 */
import { useEffect, useEffectEvent } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import { Button } from '@/components/buttons/Button';
import { ChevronRightIcon } from '@/components/glyphs/glyphSets';
import { FrameIconImage } from '@/components/miniApps/FrameIconImage';
import { formatTimeAgo } from '@/components/quibs/header/formatTimeAgo';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useTimeText } from '@/utilities/useTimeText';
import { usePerformPress } from './NotificationActions';
import { NotificationGroupAvatars } from './NotificationGroupAvatars';
import { NotificationIcon } from './NotificationIcon';
import type { ExcerptText, Row, RowPress, Run } from './row';
import { SeeLessOften } from './SeeLessOften';

type Perform = { perform: (press: RowPress) => void };

const HeadingRun = ({ run, perform }: Perform & { run: Run }) => {
  // A plain string takes the style of the heading's text around it.
  if (typeof run === 'string') return run;
  // `isMuted` wins over `press`: a muted run is drawn without a handler. A run with neither is
  // bold but isn't announced as a link.
  const { text, press, isMuted } = run;
  if (isMuted) return <Text2 color="muted">{text}</Text2>;
  return (
    <Text2 weight="bold" accessibilityRole={press && 'link'} onPress={press && (() => perform(press))}>
      {text}
    </Text2>
  );
};

/**
 * A component of its own, so that a new age re-renders this text and not the row.
 */
const Age = ({ timestamp }: { timestamp: number }) => {
  const age = useTimeText(() => formatTimeAgo(timestamp));
  return <Text2 color="faint">{age}</Text2>;
};

const Excerpt = ({ text }: { text: ExcerptText }) => {
  // A function is called with the current time at each evaluation, so a text such as "For 1h" can
  // move on. A fixed text is returned as it is.
  const currentText = useTimeText(() => (typeof text === 'function' ? text(Date.now()) : text));
  return (
    <Text2 color="muted" numberOfLines={3}>
      {currentText}
    </Text2>
  );
};

/**
 * A heading of one string is semibold throughout; one made of runs starts out regular, so that its
 * bold links stand out. The `!!` before the timestamp keeps a 0 from being rendered as a bare
 * number, which React Native doesn't allow outside a text.
 */
const Heading = ({ row: { heading, timestamp, hasChevron }, perform }: Perform & { row: Row }) => (
  <View style={[styles.heading, hasChevron && styles.centered]}>
    <Text2 weight={typeof heading === 'string' ? 'semibold' : 'regular'} style={styles.headingText}>
      {typeof heading === 'string'
        ? heading
        : // biome-ignore lint/suspicious/noArrayIndexKey: runs have no identity but their position
          heading.map((run, index) => <HeadingRun key={index} run={run} perform={perform} />)}
    </Text2>
    {!!timestamp && <Age timestamp={timestamp} />}
    {hasChevron && <ChevronRightIcon size={16} />}
  </View>
);

const Content = ({ row, perform }: Perform & { row: Row }) => {
  // An empty excerpt or body becomes `false` through `!!` and draws nothing. For the buttons,
  // `size="xs"` comes before the spread, so a button's own size, such as 'sm', replaces it; their
  // titles are the React keys and must differ within a row.
  const { avatars, excerpt, body, bodyColor = 'muted', hint, card, buttons } = row;
  return (
    <View style={styles.content}>
      {avatars && (
        <View style={[styles.avatars, row.offersSeeLessOften && styles.besideKebab]}>
          <NotificationGroupAvatars actors={avatars} perform={perform} />
        </View>
      )}
      <Heading row={row} perform={perform} />
      {!!excerpt && <Excerpt text={excerpt} />}
      {!!body && <Text2 color={bodyColor}>{body}</Text2>}
      {hint && (
        <Text2 size="sm" color="primary">
          {hint}
        </Text2>
      )}
      {card && <View style={styles.card}>{card}</View>}
      {buttons && (
        <View style={styles.buttons}>
          {buttons.map(({ press, ...button }) => (
            <Button key={button.title} size="xs" {...button} onPress={() => perform(press)} />
          ))}
        </View>
      )}
    </View>
  );
};

/** `id` tells a recycled row that it shows another notification. */
type NotificationRowProps = { id: string; type: string; isUnread?: boolean; row: Row };

export const NotificationRow = ({ id, type, isUnread, row }: NotificationRowProps) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useTrackEvent();
  const perform = usePerformPress();
  const { icon, shown } = row;

  // An effect event sees the latest `shown` and `trackEvent` without being a dependency, so a
  // newly built `row` doesn't count as another view. The effect runs again when the id, the type
  // or the channel's key changes, which covers a recycled row. Without `shown`, nothing is sent.
  const trackView = useEffectEvent(
    () => shown && trackEvent(SharedAmpEvent.ViewNotification, { type, ...shown }),
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each notification that the row shows
  useEffect(() => void trackView(), [id, type, shown?.channelKey]);

  // The event goes out even if the row has no `tap`. `perform` gets no `click`, or a second click
  // event would follow the one sent here.
  const tap = () => {
    const event = row.trackAsGroup
      ? SharedAmpEvent.ClickGroupedNotification
      : SharedAmpEvent.ClickNotification;
    trackEvent(event, { type, ...row.trackingProps });
    perform({ action: row.tap });
  };

  // `SeeLessOften` is placed outside the `Pressable`, so pressing it isn't a tap on the row, and
  // its key resets its state when the row is recycled. Only a row with a `tap` dims while pressed.
  return (
    <View style={[atoms.borderB, isUnread && { backgroundColor: colors.bgQuibHighlight }]}>
      {/* Not accessible itself, or screen readers would skip the controls inside. */}
      <Pressable
        accessible={false}
        testID={`notification-${type}`}
        onPress={tap}
        style={({ pressed }) => [styles.row, pressed && !!row.tap && atoms.opacity75]}
      >
        <View style={styles.graphic}>
          {'variant' in icon ? (
            <NotificationIcon {...icon} />
          ) : (
            <FrameIconImage imageUrl={icon.frameIconUrl} size={44} />
          )}
        </View>
        <Content row={row} perform={perform} />
      </Pressable>
      {row.offersSeeLessOften && <SeeLessOften key={id} notificationType={type} />}
    </View>
  );
};

/**
 * The graphic's width of 48 has room for the widest icons, the frame icon and the channel picture
 * with its badge, both 44. Narrower discs are centred in it, so the text starts at the same place
 * beside either. `besideKebab` keeps the avatars clear of the `SeeLessOften` control.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 9, padding: sizes.s3, paddingRight: sizes.s4 },
  graphic: { width: 48, alignItems: 'center' },
  content: { flex: 1, justifyContent: 'center', gap: sizes.s1 },
  avatars: { marginBottom: sizes.s1 },
  besideKebab: { marginRight: sizes.s10 },
  heading: { flexDirection: 'row', gap: sizes.s2 },
  centered: { alignItems: 'center' },
  headingText: { flex: 1 },
  card: { marginTop: sizes.s1 },
  buttons: { flexDirection: 'row', gap: sizes.s3, marginTop: sizes.s1 },
});
