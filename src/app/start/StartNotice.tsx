/*
 * Lays out the notices that take the app's place during startup: an icon, a title, a text and an
 * optional detail in the middle, and the caller's buttons below. Mounting it also reports that the
 * app has initialized, so it needs SplashProvider and ThemeProvider above it.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useSplash } from '@/state/Splash';
import { useOnMount } from '@/utilities/hooks';

/**
 * The children are the actions, drawn in the bottom section from top to bottom in the order given.
 */
type StartNoticeProps = PropsWithChildren<{
  icon: OcticonName;
  title: string;
  text: string;
  /** Text to be copied exactly, such as an address. */
  detail?: string;
  /** Runs once, when the notice is first shown. */
  onShown: () => void;
}>;

/** A full-screen notice that replaces the app, with its actions at the bottom. */
export const StartNotice = ({ icon, title, text, detail, onShown, children }: StartNoticeProps) => {
  const { colors } = useTheme();
  const { onAppInitialized } = useSplash();
  // The app's own screens aren't mounted while a notice is up, so the notice has to report the end
  // of startup itself. That comes before onShown, so an error thrown by the callback can't prevent
  // it.
  useOnMount(() => {
    onAppInitialized();
    onShown();
  });

  // The background is set inline because it follows the theme, while the static styles below are
  // created once.
  return (
    <SafeAreaView style={[styles.screen, { backgroundColor: colors.bgAppStart }]}>
      <View style={styles.content}>
        <View style={[styles.badge, { backgroundColor: colors.bgLightPurple }]}>
          <Octicons name={icon} size={28} color={colors.textAction} />
        </View>
        <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
          {title}
        </Text2>
        <Text2 color="muted" align="center">
          {text}
        </Text2>
        {detail && (
          <View style={[styles.detail, { backgroundColor: colors.bgFaint }]}>
            <Text2 size="xs" weight="medium" align="center" selectable>
              {detail}
            </Text2>
          </View>
        )}
      </View>
      <View style={styles.actions}>{children}</View>
    </SafeAreaView>
  );
};

/**
 * The content takes all the height the actions leave, which pushes them to the bottom edge. The
 * badge's radius is half its side, 32 of 64, which makes it a circle, so change the three numbers
 * together.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, paddingHorizontal: sizes.s6 },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
  badge: {
    width: 64,
    height: 64,
    borderRadius: 32,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: sizes.s3,
  },
  detail: {
    maxWidth: '100%',
    borderRadius: sizes.s2,
    paddingHorizontal: sizes.s3,
    paddingVertical: sizes.s2,
  },
  actions: { gap: sizes.s2, paddingVertical: sizes.s4 },
});
