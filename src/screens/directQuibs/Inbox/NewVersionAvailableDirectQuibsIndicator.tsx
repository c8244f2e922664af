/*
 * Draws a slim row that offers a restart when an over-the-air update has been downloaded, or a
 * trip to the app download when the installed app is below the configured minimum for direct
 * quibs. The two conditions are worked out separately, and one choice then fixes text, link,
 * analytics event and action together. When neither holds, or the viewer prefers no over-the-air
 * updates, nothing is drawn.
 */
import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import { Platform, StyleSheet, View } from 'react-native';
import { prefersNoOTAUpdates, useCheckForOverTheAirUpdate } from '@/account/CheckForOverTheAirUpdate';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useNonSuspenseClientConfig } from '@/api/app/clientConfig';
import type { ClientConfig } from '@/api/records/ClientConfig';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { openBrimlarkAppDownload } from '@/routing/urls';
import { compareVersions } from '@/utilities/versions';

/**
 * Answers false while anything needed for the comparison is missing: the config, an installed
 * version or a minimum. Nobody is told to update on incomplete data.
 */
const isBelowMinimum = (config?: ClientConfig) => {
  // Platforms other than iOS and Android select nothing, so the empty object leaves both minimums
  // undefined.
  const { minNativeAppVersionForDirectQuibs: minVersion, minNativeBuildVersionForDirectQuibs: minBuild } =
    Platform.select({ ios: config?.ios, android: config?.android }) ?? {};
  if (!nativeApplicationVersion || !nativeBuildVersion || !minVersion || !minBuild) return false;
  // One value below its minimum is enough: the required version with build 40 still counts as too
  // old when the minimum build is 41.
  return (
    compareVersions(nativeApplicationVersion, minVersion) < 0 ||
    compareVersions(nativeBuildVersion, minBuild) < 0
  );
};

const useDirectQuibsVersioning = () => ({
  shouldUpdate: isBelowMinimum(useNonSuspenseClientConfig().data?.result),
  shouldRestart: useCheckForOverTheAirUpdate().hasDownloadedUpdate,
});

export const NewVersionAvailableDirectQuibsIndicator = () => {
  const { colors, atoms } = useTheme();
  const viewer = useCurrentUser_UNSAFE();
  const { shouldUpdate, shouldRestart } = useDirectQuibsVersioning();
  const { restart } = useCheckForOverTheAirUpdate();
  const { trackEvent } = useAnalytics();
  // This return has to stay below the hooks, which must run in the same order on each render. The
  // viewer's preference hides the download prompt as well as the restart.
  if (prefersNoOTAUpdates(viewer) || !(shouldUpdate || shouldRestart)) return null;

  // When both apply, restarting wins, as that update is already on the device.
  const { text, link, event, act } = shouldRestart
    ? {
        text: 'New Brimlark version is available!',
        link: 'Restart',
        event: MobileAmpEvent.PressNewVersionRestart,
        act: restart,
      }
    : {
        text: 'Get the latest improvements',
        link: 'Update',
        event: MobileAmpEvent.PressNewVersionRestartDirectQuibs,
        act: openBrimlarkAppDownload,
      };
  // The event is sent first, since `act` may take the user out of the running app.
  const press = () => {
    trackEvent(event);
    void act();
  };
  return (
    <View style={[styles.row, atoms.borderB]}>
      <Octicons name="apps" size={12} color={colors.textMuted} />
      <Text2 size="xs" color="muted" numberOfLines={2}>
        {text} ·
      </Text2>
      <TextWithPress onPress={press} style={[atoms.textXs, atoms.colorLink, styles.link]}>
        {link}
      </TextWithPress>
    </View>
  );
};

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s1,
  },
  link: { paddingVertical: 14 },
});
