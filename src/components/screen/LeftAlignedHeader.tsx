/*
 * Draws a stack header with a row for the back and close buttons above a large title. Defaults are
 * fixed when the header is created, while a screen's own options are kept under its route key and
 * can change while it is mounted. The header reads them by that key, and each button falls back
 * from the screen's handler to a navigation method.
 */
import { useRoute } from '@react-navigation/native';
import type { NativeStackHeaderProps } from '@react-navigation/native-stack';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useGoBack, usePopToTop } from '@/routing/useNavigationMethods';
import { type HeaderOptions, useHeader } from '@/state/Header';
import { HeaderIcon } from './HeaderIcon';

/**
 * The back button reads only the screen's own handler, so a default for it is ruled out here.
 */
type LeftAlignedOptions = Omit<HeaderOptions, 'onBackPress'>;

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', alignItems: 'center', height: 44 },
  close: { marginLeft: 'auto' },
  title: { paddingHorizontal: sizes.s4, paddingTop: sizes.s1, paddingBottom: sizes.s3 },
});

const LeftAlignedHeader = ({
  route,
  options: { headerBackVisible = false, headerTitle },
  defaults,
}: NativeStackHeaderProps & { defaults: LeftAlignedOptions }) => {
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  const own = useHeader().getHeaderOptions(route.key);
  const goBack = useGoBack();
  const popToTop = usePopToTop();

  // Only null or undefined falls through to the default, so a screen's explicit false overrides a
  // default of true.
  const hideCancel = own.hideCancel ?? defaults.hideCancel;
  const cancelPopsToTop = own.cancelPopsToTop ?? defaults.cancelPopsToTop;
  // With a back button beside it, closing pops to the top instead of repeating what back does;
  // cancelPopsToTop asks for the same without one.
  const leave = cancelPopsToTop || headerBackVisible ? popToTop : goBack;

  return (
    <View style={{ paddingTop: top, backgroundColor: colors.bgNavBar }}>
      <View style={styles.buttons}>
        {headerBackVisible && (
          <HeaderIcon name="chevron-back" label="Back" onPress={own.onBackPress ?? goBack} />
        )}
        {!hideCancel && (
          <HeaderIcon
            name="close"
            label="Close"
            onPress={own.onCancelPress ?? defaults.onCancelPress ?? leave}
            isDisabled={own.disableCancel ?? defaults.disableCancel}
            style={styles.close}
          />
        )}
      </View>
      {typeof headerTitle === 'string' && headerTitle !== '' && (
        <Text2 size="2xl" weight="semibold" accessibilityRole="header" style={styles.title}>
          {headerTitle}
        </Text2>
      )}
    </View>
  );
};

/** A step's header: a large title below its buttons. Options set by the screen override the defaults. */
export const headerLeftAligned =
  (defaults: LeftAlignedOptions = {}) =>
  (props: NativeStackHeaderProps) => <LeftAlignedHeader {...props} defaults={defaults} />;

/** Returns a function that replaces the current screen's header overrides. */
export const useUpdateHeaderOptions = () => {
  // The header looks its options up by this key, so the hook has to be called within the screen it
  // changes.
  const { key } = useRoute();
  const { setHeaderOptions } = useHeader();
  return (options: HeaderOptions) => setHeaderOptions(key, options);
};
