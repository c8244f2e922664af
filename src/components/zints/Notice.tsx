/*
 * Provides the common look of a notice, a round icon badge over a centered title and free content,
 * and separately the effects of opening one. `Notice` doesn't run those effects itself: a
 * component that wants them calls `useNoticeOpening` beside it.
 */
import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { useInvalidateUserAppContext } from '@/api/app/userAppContext';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import type { ColorToken } from '@/components/theme/colors';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/** Dismisses the keyboard and refetches the user's context when a notice opens. */
export const useNoticeOpening = () => {
  const invalidateUserAppContext = useInvalidateUserAppContext();
  // As an effect event this sees the current invalidate function without being a dependency, so a
  // new function identity doesn't dismiss the keyboard again.
  const onOpen = useEffectEvent(() => {
    Keyboard.dismiss();
    void invalidateUserAppContext();
  });
  useEffect(() => onOpen(), []);
};

type NoticeProps = {
  icon: OcticonName;
  tint: ColorToken;
  fill: ColorToken;
  title: string;
  children: ReactNode;
};

/**
 * `tint` and `fill` are names of theme colors, looked up on each render, so the badge follows a
 * change of theme.
 */
export const Notice = ({ icon, tint, fill, title, children }: NoticeProps) => {
  const { colors } = useTheme();
  return (
    <View style={styles.notice}>
      <View style={[styles.badge, { backgroundColor: colors[fill] }]}>
        <Octicons name={icon} size={28} color={colors[tint]} />
      </View>
      <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
        {title}
      </Text2>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({
  notice: { gap: sizes.s4 },
  badge: {
    width: 64,
    height: 64,
    borderRadius: 32,
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
  },
});
