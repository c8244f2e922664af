import { HeaderHeightContext } from '@react-navigation/elements';
import { type PropsWithChildren, use } from 'react';
import { KeyboardAvoidingView, Platform, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTheme } from '@/components/theme/ThemeProvider';
import { screenFill } from '@/platform/screenFill';

export type ScreenFrameOptions = {
  insetTop?: boolean;
  insetBottom?: boolean;
  /** Fills the safe area insets with the tab bar's colour. */
  insetTabBarBgColor?: boolean;
  avoidKeyboard?: boolean;
  /** The distance from the window's top to the frame, if it isn't that of a screen below a header. */
  keyboardVerticalOffset?: number;
  /** For a tab's screen whose `presentation` is "modal". iOS shows it as a card, which covers the tab bar. */
  isModal?: boolean;
};

/** The room between the status bar and a card. */
const aboveCard = 10;

/** A screen's background, safe area insets and keyboard avoidance. */
export const ScreenFrame = ({
  insetTop = false,
  insetBottom = false,
  insetTabBarBgColor = false,
  avoidKeyboard = false,
  isModal = false,
  keyboardVerticalOffset,
  children,
}: PropsWithChildren<ScreenFrameOptions>) => {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const headerHeight = use(HeaderHeightContext) ?? 0;
  const isCard = isModal && Platform.OS === 'ios';
  const content = { backgroundColor: colors.bgAppStart };
  return (
    <View
      style={[
        styles.frame,
        {
          paddingTop: insetTop ? top : 0,
          paddingBottom: insetBottom || isCard ? bottom : 0,
          backgroundColor: insetTabBarBgColor ? colors.bgTabBar : colors.bgAppStart,
        },
      ]}
    >
      {avoidKeyboard ? (
        <KeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={keyboardVerticalOffset ?? headerHeight + (isCard ? top + aboveCard : 0)}
          style={[styles.fill, content]}
        >
          {children}
        </KeyboardAvoidingView>
      ) : (
        <View style={[styles.fill, content]}>{children}</View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({ frame: screenFill, fill: { flex: 1 } });
