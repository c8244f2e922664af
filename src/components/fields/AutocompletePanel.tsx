import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { Press } from '@/components/buttons/Press';
import { PagedList, type PagedListProps } from '@/components/lists/PagedList';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

const rowHeight = 68;
const maxRows = 4;
const maxHeight = maxRows * rowHeight;

type AutocompleteRowProps = PropsWithChildren<{ title?: string; subtitle: string; onPress: () => void }>;

/** `children` is the row's picture. */
export const AutocompleteRow = ({ title, subtitle, onPress, children }: AutocompleteRowProps) => {
  const { atoms } = useTheme();
  return (
    <Press withHaptic onPress={onPress} style={[styles.row, atoms.borderB]} pressedStyle={atoms.opacity75}>
      {children}
      <View style={atoms.flex1}>
        {!!title && (
          <Text2 weight="bold" numberOfLines={1}>
            {title}
          </Text2>
        )}
        <Text2 color="muted" numberOfLines={1}>
          {subtitle}
        </Text2>
      </View>
    </Press>
  );
};

/** What the panel shows, as high as this many rows. */
export const AutocompleteContent = ({ rows = maxRows, children }: PropsWithChildren<{ rows?: number }>) => (
  <View style={[styles.content, { height: Math.min(rows * rowHeight, maxHeight) }]}>{children}</View>
);

/** The suggestions: four rows at most are in view. */
export const AutocompleteList = <Item,>(props: PagedListProps<Item>) => {
  const { length } = props.items;
  return (
    <AutocompleteContent rows={length}>
      <PagedList
        keyboardShouldPersistTaps="always"
        {...props}
        // The room for a spinner would make a short list scroll.
        {...(length <= maxRows && { ListFooterComponent: null })}
      />
    </AutocompleteContent>
  );
};

/**
 * Slides in with the suggestions for a mention, and gives way where the field needs the room. A failure stays inside it
 * and spares the draft.
 */
export const AutocompletePanel = ({ isShown, children }: PropsWithChildren<{ isShown: boolean }>) => {
  const { colors, atoms } = useTheme();
  const slide = useAnimatedStyle(() => ({
    opacity: withTiming(isShown ? 1 : 0, { duration: 100 }),
    transform: [{ translateY: withTiming(isShown ? 0 : maxHeight, { duration: 100 }) }],
  }));
  return (
    <Animated.View
      style={[styles.panel, isShown && atoms.borderT, { backgroundColor: colors.bgDefault }, slide]}
    >
      {isShown && (
        <RetryableErrorBoundary accepts={() => true} FailureFrame={AutocompleteContent}>
          {children}
        </RetryableErrorBoundary>
      )}
    </Animated.View>
  );
};

const styles = StyleSheet.create({
  panel: { flexShrink: 1, overflow: 'hidden', borderTopLeftRadius: 12, borderTopRightRadius: 12 },
  content: { flexShrink: 1, justifyContent: 'center' },
  row: {
    height: rowHeight,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
  },
});
