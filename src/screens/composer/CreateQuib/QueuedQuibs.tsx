import { useRef } from 'react';
import { type LayoutRectangle, ScrollView, type ScrollViewInstance, StyleSheet, View } from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { ComposerParentQuib } from './ComposerParentQuib';
import { useThreadValue } from './ComposerProvider';
import { QueuedQuib } from './QueuedQuib';

const revealMargin = 50;
const parentSettlingDelay = 150;

/** The scrolling part of the composer: the quib being replied to, then the thread. */
export const QueuedQuibs = () => {
  // As text, so that typing doesn't count as a change.
  const keys = useThreadValue(thread => thread.quibs.map(quib => quib.localKey).join())
    .split(',')
    .map(Number);
  const parentQuibHash = useThreadValue(thread => thread.parentQuibHash);
  const scrollView = useRef<ScrollViewInstance>(null);
  const offset = useRef(0);
  const visibleHeight = useRef(0);

  const reveal = ({ y, height }: LayoutRectangle) => {
    if (y < offset.current || y + height > offset.current + visibleHeight.current)
      scrollView.current?.scrollTo({ y: Math.max(0, y - revealMargin), animated: true });
  };
  const scrollPastParent = () => {
    setTimeout(() => scrollView.current?.scrollToEnd({ animated: false }), parentSettlingDelay);
  };

  return (
    <ScrollView
      ref={scrollView}
      keyboardShouldPersistTaps="always"
      scrollEventThrottle={32}
      onScroll={({ nativeEvent }) => {
        offset.current = nativeEvent.contentOffset.y;
      }}
      onLayout={({ nativeEvent }) => {
        visibleHeight.current = nativeEvent.layout.height;
      }}
      contentContainerStyle={styles.content}
    >
      {!!parentQuibHash && (
        <View onLayout={scrollPastParent}>
          <ComposerParentQuib parentQuibHash={parentQuibHash} />
        </View>
      )}
      {keys.map((key, index) => (
        <QueuedQuib
          key={key}
          localKey={key}
          isFirst={index === 0}
          isLast={index === keys.length - 1}
          reveal={reveal}
        />
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({ content: { paddingBottom: sizes.s4 } });
