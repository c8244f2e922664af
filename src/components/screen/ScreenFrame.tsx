import { HeaderHeightContext } from '@react-navigation/elements';
import { type PropsWithChildren, use } from 'react';
import { KeyboardAvoidingView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useTheme } from '@/components/theme/ThemeProvider';
import { screenFill } from '@/platform/screenFill';

export type ScreenFrameOptions = {
  insetTop?: boolean;
  insetBottom?: boolean;
  /** Fills the safe area insets with the tab bar's colour. */
  insetTabBarBgColor?: boolean;
  avoidKeyboard?: boolean;
  /** The header's height when not given. */
  keyboardVerticalOffset?: number;
};

/** A screen's background, safe area insets and keyboard avoidance. */
export const ScreenFrame = ({
  insetTop = false,
  insetBottom = false,
  insetTabBarBgColor = false,
  avoidKeyboard = false,
  keyboardVerticalOffset,
  children,
}: PropsWithChildren<ScreenFrameOptions>) => {
  const { colors } = useTheme();
  const { top, bottom } = useSafeAreaInsets();
  const headerHeight = use(HeaderHeightContext) ?? 0;
  const content = { backgroundColor: colors.bgAppStart };
  return (
    <View
      style={[
        styles.frame,
        {
          paddingTop: insetTop ? top : 0,
          paddingBottom: insetBottom ? bottom : 0,
          backgroundColor: insetTabBarBgColor ? colors.bgTabBar : colors.bgAppStart,
        },
      ]}
    >
      {avoidKeyboard ? (
        <KeyboardAvoidingView
          behavior="padding"
          keyboardVerticalOffset={keyboardVerticalOffset ?? headerHeight}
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
