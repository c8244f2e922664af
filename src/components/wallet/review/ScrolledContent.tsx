import { type ComponentProps, createContext, type PropsWithChildren, use, useRef, useState } from 'react';
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent } from 'react-native';
import { StyleSheet, View } from 'react-native';
import { Octicons } from '@/components/glyphs/glyphSets';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { piecesOf } from './texts';

/** Less than a line of text. */
const tolerance = 12;

const PieceCount = createContext(1);

/** Shows the beginning of a text, and more of it whenever the reader comes near its end. */
export const LongText = ({ text, ...props }: ComponentProps<typeof Text2> & { text: string }) => {
  const pieces = piecesOf(text).slice(0, use(PieceCount));
  return (
    <View>
      {pieces.map((piece, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: pieces keep their places, and can be equal.
        <Text2 key={index} selectable {...props}>
          {piece}
        </Text2>
      ))}
    </View>
  );
};

const useHasMoreBelow = () => {
  const measured = useRef({ content: 0, box: 0, offset: 0, extendedAt: 0 });
  const [hasMore, setHasMore] = useState(false);
  const [pieceCount, setPieceCount] = useState(1);

  const update = (change: Partial<typeof measured.current>) => {
    measured.current = { ...measured.current, ...change };
    const { content, box, offset } = measured.current;
    const rest = content - box - offset;
    setHasMore(rest > tolerance);
    // Once for each length of the content, which may have no more to show.
    if (rest > box || content === measured.current.extendedAt) return;
    measured.current.extendedAt = content;
    setPieceCount(count => count + 1);
  };

  return {
    hasMore,
    pieceCount,
    onContentLayout: ({ nativeEvent }: LayoutChangeEvent) => update({ content: nativeEvent.layout.height }),
    scroller: {
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => update({ box: nativeEvent.layout.height }),
      onScroll: ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
        update({ offset: nativeEvent.contentOffset.y }),
    },
  };
};

/** A page chooses how long its request is: the buttons stay in reach, and what is out of sight is announced. */
export const ScrolledContent = ({ children }: PropsWithChildren) => {
  const { colors } = useTheme();
  const { hasMore, pieceCount, onContentLayout, scroller } = useHasMoreBelow();
  return (
    <View style={styles.box}>
      <PromptScrollView tabIndex={0} style={styles.scroller} {...scroller}>
        <View style={styles.content} onLayout={onContentLayout}>
          <PieceCount value={pieceCount}>{children}</PieceCount>
        </View>
      </PromptScrollView>
      {hasMore && (
        <View style={[styles.more, { backgroundColor: colors.bgDefault, borderColor: colors.borderDefault }]}>
          <Text2 size="xs" weight="medium" color="muted">
            More below
          </Text2>
          <Octicons name="arrow-down" size={12} color={colors.textMuted} />
        </View>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  box: { flexShrink: 1 },
  scroller: { flexGrow: 0, flexShrink: 1, flexBasis: 'auto', maxHeight: 340 },
  content: { gap: sizes.s3 },
  more: {
    position: 'absolute',
    bottom: sizes.s1,
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s1,
    paddingHorizontal: sizes.s3,
    paddingVertical: sizes.s1,
    borderRadius: 12,
    borderWidth: StyleSheet.hairlineWidth,
    pointerEvents: 'none',
  },
});
