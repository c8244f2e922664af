/*
 * Shows an icon in a round badge, with optional texts and buttons below it. The refresh button
 * comes after the `children` and runs its own timed spinner, so it needs no loading state from the
 * owner.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Button } from '@/components/buttons/Button';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useTimedFlag } from '@/utilities/hooks';

const RefreshButton = ({ refresh }: { refresh: () => unknown }) => {
  // The spinner is timed rather than tied to the work: a refresh that takes three seconds still
  // shows it for one.
  const [isRefreshing, showRefreshing] = useTimedFlag(1000);
  const press = () => {
    // The result of `refresh` is not awaited, so a promise that rejects has to be handled by
    // whoever passes it in.
    showRefreshing();
    refresh();
  };
  return (
    <Button title="Refresh" size="sm" variant="muted" minWidth={110} loading={isRefreshing} onPress={press} />
  );
};

type EmptyProps = PropsWithChildren<{
  /**
   * An empty string counts as no message, and the same goes for `subMessage`.
   */
  message?: string;
  subMessage?: string;
  /**
   * `center` fills the parent and centres the content in it. `start` takes only the content's own
   * height, below a small margin.
   */
  justify?: 'center' | 'start';
  icon?: OcticonName;
  /**
   * Without this and without `children`, the button area is left out, along with its margin.
   */
  refresh?: () => unknown;
}>;

/** Stands in for content that there is none of. `children` are its buttons. */
export const Empty = ({
  message,
  subMessage,
  justify = 'center',
  icon = 'inbox',
  refresh,
  children,
}: EmptyProps) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.view, justify === 'center' ? styles.centered : styles.atTop]}>
      <View style={[styles.badge, { backgroundColor: colors.bgPillTabActive }]}>
        <Octicons name={icon} size={24} color={colors.textAction} />
      </View>
      {message ? (
        <Text2 size="lg" weight="semibold" align="center">
          {message}
        </Text2>
      ) : null}
      {subMessage ? (
        <Text2 color="muted" align="center">
          {subMessage}
        </Text2>
      ) : null}
      {(children || refresh) && (
        <View style={styles.buttons}>
          {children}
          {refresh && <RefreshButton refresh={refresh} />}
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  view: { alignItems: 'center', gap: sizes.s2, padding: sizes.s8 },
  centered: { flex: 1, justifyContent: 'center' },
  atTop: { marginTop: sizes.s4 },
  badge: { width: 54, height: 54, borderRadius: 27, alignItems: 'center', justifyContent: 'center' },
  buttons: { alignItems: 'center', gap: sizes.s3, marginTop: sizes.s2 },
});
