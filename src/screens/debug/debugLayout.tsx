/*
 * Holds the building blocks that the debug screens share: buttons that run actions, page layouts,
 * monospaced text, log lists and copying to the clipboard. A screen usually passes its actions to
 * WithActions and puts a DebugPage or LogList inside. Actions may be synchronous or return a
 * promise, as DebugButton treats both alike.
 */
import { setStringAsync } from 'expo-clipboard';
import type { ComponentProps, PropsWithChildren } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { FlashList } from '@/components/lists/FlashList';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useToast } from '@/components/toasts/useToast';
import { useAsyncAction } from '@/errors/useAsyncAction';

/**
 * The title is also the React key in WithActions, so titles within one screen must differ.
 */
type DebugAction = { title: string; onPress: () => unknown; isDanger?: boolean; disabled?: boolean };

/** Spins while its action runs; an action that says nothing of a failure has it reported. */
export const DebugButton = ({ onPress, isDanger, ...props }: DebugAction) => {
  // The async wrapper turns a plain return value into a promise and a synchronous throw into a
  // rejection, so useAsyncAction has just one case to handle.
  const { run, isBusy } = useAsyncAction(async () => onPress());
  return (
    <ButtonV2
      {...props}
      variant={isDanger ? 'destructive-outline' : 'secondary'}
      loading={isBusy}
      onPress={() => run()}
    />
  );
};

/** The content fills the screen, above the buttons. */
export const WithActions = ({ actions, children }: PropsWithChildren<{ actions: DebugAction[] }>) => (
  <>
    <View style={styles.fill}>{children}</View>
    <View style={styles.actions}>
      {actions.map(action => (
        <DebugButton key={action.title} {...action} />
      ))}
    </View>
  </>
);

/**
 * With taps set to "handled", a button takes its first tap while the keyboard is open, instead of
 * that tap merely closing the keyboard.
 */
export const DebugPage = ({ children }: PropsWithChildren) => (
  <ScrollView tabIndex={0} contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
    {children}
  </ScrollView>
);

/**
 * Props are spread after the default size, so a caller can change it, and the caller's style comes
 * last and wins over the font.
 */
export const Mono = ({ style, ...props }: ComponentProps<typeof Text2>) => {
  const { atoms } = useTheme();
  return <Text2 size="xs" {...props} style={[atoms.fontMono, style]} />;
};

/** Each label above its value. */
export const ValueRows = ({ values }: { values: Record<string, string> }) =>
  Object.entries(values).map(([label, value]) => (
    <View key={label}>
      <Mono weight="bold" align="center">
        {label}
      </Mono>
      <Mono size="sm" align="center" selectable>
        {value}
      </Mono>
    </View>
  ));

/**
 * Without a time the row holds the text alone, as in the navigation history.
 */
export type LogLine = { time?: string; text: string };

/**
 * The double negation keeps an empty time from ending up as bare text inside a View, which React
 * Native doesn't allow.
 */
const LogRow = ({ time, text }: LogLine) => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.line, atoms.borderB]}>
      {!!time && <Mono color="muted">{time}</Mono>}
      <Mono selectable>{text}</Mono>
    </View>
  );
};

/**
 * The list is virtualized, so it scrolls by itself and needs no DebugPage around it.
 */
export const LogList = ({ lines, emptyMessage }: { lines: LogLine[]; emptyMessage?: string }) =>
  lines.length > 0 ? (
    <FlashList tabIndex={0} data={lines} renderItem={({ item }) => <LogRow {...item} />} />
  ) : (
    <Empty message={emptyMessage} />
  );

/** Copies a text, and says so once the clipboard has taken it. */
export const useCopy = () => {
  const toast = useToast();
  const showFailure = useFailureToast();
  return async (text: string, message: string) => {
    // A rejected promise is turned into false, so a refusal and an exception end in the same
    // failure toast.
    if (await setStringAsync(text).catch(() => false)) toast.show(message, { placement: 'top' });
    else showFailure(new Error('The clipboard refused the text'));
  };
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  actions: { gap: sizes.s2, padding: sizes.s4 },
  page: { gap: sizes.s3, padding: sizes.s4 },
  line: { gap: sizes.s1, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
});
