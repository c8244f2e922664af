/*
 * Shows an error as selectable JSON that the user can copy to the clipboard. The report is
 * gathered from the error, the account and the navigation route, and the same object is displayed,
 * copied and logged. The page sits inside its own toast host so that the result of copying can be
 * announced, and a callback hands control back to whoever opened it.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { setStringAsync } from 'expo-clipboard';
import { use, useState } from 'react';
import { ScrollView, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { useCurrentUser, useIsSignedIn } from '@/account/signedIn';
import { Button } from '@/components/buttons/Button';
import { Text } from '@/components/text/Text';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ToastHost } from '@/components/toasts/ToastHost';
import { useToast } from '@/components/toasts/useToast';
import { logInDevOnly } from '@/errors/devLog';
import { stringifyError } from '@/errors/errors';

type EndUserDebuggingProps = {
  error: unknown;
  onFinishedDebugging: () => void;
  containerStyle?: StyleProp<ViewStyle>;
};

/** A report that the user can send to support; nothing is sent automatically. */
const useReport = (error: unknown) => {
  const isSignedIn = useIsSignedIn();
  const user = useCurrentUser();
  // Reading the context directly gives undefined outside a screen, where useRoute would throw.
  const route = use(NavigationRouteContext);
  // The initializer runs once, so the timestamp stays that of the first render instead of changing
  // with each one.
  const [localTimestamp] = useState(Date.now);
  const text = stringifyError(error);
  // JSON leaves out undefined values, so a signed-in report has no route key outside a screen.
  return isSignedIn
    ? { error: text, zun: user?.zun, localTimestamp, route, username: user?.username, unauthed: false }
    : { error: text, localTimestamp, unauthed: true };
};

const Report = ({ error, onFinishedDebugging, containerStyle }: EndUserDebuggingProps) => {
  const { colors, atoms } = useTheme();
  const toast = useToast();
  const report = useReport(error);
  const isInScreen = !!use(NavigationRouteContext);
  // Outside a screen the page adds the top inset itself; without window metrics that counts as 0.
  const paddingTop = sizes.s4 + (isInScreen ? 0 : (initialWindowMetrics?.insets.top ?? 0));
  const text = JSON.stringify(report, undefined, 2);

  const copy = async () => {
    // A rejected write and one that resolves to false end in the same failure toast.
    const isCopied = await setStringAsync(text).catch(() => false);
    if (!isCopied) {
      toast.show('Unable to copy error to clipboard.', { placement: 'top', type: 'danger' });
      return;
    }
    logInDevOnly(report);
    toast.show('Copied error to clipboard.', { placement: 'top' });
  };

  return (
    <View style={[styles.page, { backgroundColor: colors.bgAppStart, paddingTop }, containerStyle]}>
      <ScrollView style={styles.report}>
        <Text selectable style={[atoms.textXs, atoms.fontMono]}>
          {text}
        </Text>
      </ScrollView>
      <Button title="Stop debugging" variant="muted" onPress={onFinishedDebugging} />
      <Button title="Copy error to clipboard" onPress={copy} />
    </View>
  );
};

/** Has its own toast host, because it also renders where none is mounted. */
export const EndUserDebugging = (props: EndUserDebuggingProps) => (
  <ToastHost>
    <Report {...props} />
  </ToastHost>
);

const styles = StyleSheet.create({
  page: { flex: 1, gap: sizes.s3, padding: sizes.s4 },
  report: { flex: 1 },
});
