/*
 * Draws the build line under the settings menu and, once an over-the-air update has been
 * downloaded, a link that restarts the app into it. The outer Pressable is not a single accessible
 * element, which leaves the link inside reachable for a screen reader.
 */
import { reloadAsync } from 'expo-updates';
import { Pressable, StyleSheet } from 'react-native';
import { useCheckForOverTheAirUpdate } from '@/account/CheckForOverTheAirUpdate';
import { useVersion } from '@/account/Version';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ReloadBundleError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { showAlert } from '@/platform/showAlert';
import { usePush } from '@/routing/useNavigationMethods';
import { useIsAdmin } from '@/state/useIsAdmin';
import { buildLine } from './buildLine';

/**
 * Only failure needs handling, since a successful reload replaces the running JavaScript. The
 * catch also means the link's press handler leaves no rejected promise behind.
 */
const restart = () =>
  reloadAsync().catch(error => {
    trackError(new ReloadBundleError({ ui: 'drawer', error }));
    showAlert('Error restarting app');
  });

/** The build line. A long press opens the debug menu. */
export const SettingsFooter = () => {
  const { atoms } = useTheme();
  const push = usePush();
  // Passed to buildLine, which adds the release channel for admins.
  const isAdmin = useIsAdmin();
  const version = useVersion();
  const { hasDownloadedUpdate } = useCheckForOverTheAirUpdate();
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      onLongPress={() => push('DebugMenu', {})}
      style={[styles.footer, atoms.borderT]}
    >
      <Text2 size="sm" color="faint">
        {buildLine(version, isAdmin)}
      </Text2>
      {hasDownloadedUpdate && <Link title="Restart to get latest! 🔥" onPress={restart} />}
    </Pressable>
  );
};

const styles = StyleSheet.create({ footer: { alignItems: 'center', gap: sizes.s2, padding: sizes.s3 } });
