import { useRef } from 'react';
import {
  type HostInstance,
  type LayoutChangeEvent,
  type LayoutRectangle,
  ScrollView,
  type ScrollViewInstance,
  StyleSheet,
  View,
} from 'react-native';
import { sizes } from '@/components/theme/sizes';
import { ComposerParentQuib } from './ComposerParentQuib';
import { useComposer, useThreadValue } from './ComposerProvider';
import { QueuedQuib } from './QueuedQuib';
import { activeText, type Thread } from './thread';

const revealMargin = 50;
const parentSettlingDelay = 150;

/** How much of the text is before the caret, and so about how far down its line is. */
const caretShare = (thread: Thread) => {
  const { length } = activeText(thread);
  return length ? (thread.selections[thread.activeKey]?.end ?? length) / length : 1;
};

/** The scrolling part of the composer: the quib being replied to, then the thread. */
export const QueuedQuibs = () => {
  // As text, so that typing doesn't count as a change.
  const keys = useThreadValue(thread => thread.quibs.map(quib => quib.localKey).join())
    .split(',')
    .map(Number);
  const parentQuibHash = useThreadValue(thread => thread.parentQuibHash);
  const { store } = useComposer();
  const activeField = useRef<HostInstance>(null);
  const scrollView = useRef<ScrollViewInstance>(null);
  const offset = useRef(0);
  const visibleHeight = useRef(0);

  const reveal = ({ y, height }: LayoutRectangle) => {
    if (y < offset.current || y + height > offset.current + visibleHeight.current)
      scrollView.current?.scrollTo({ y: Math.max(0, y - revealMargin), animated: true });
  };
  /** When the keyboard or a list of names takes room, the line that is being typed stays in view. */
  const followCaret = ({ nativeEvent }: LayoutChangeEvent) => {
    const { height } = nativeEvent.layout;
    const hasShrunk = height < visibleHeight.current;
    visibleHeight.current = height;
    const content = scrollView.current?.getInnerViewRef();
    if (!hasShrunk || !content) return;
    activeField.current?.measureLayout(content, (_x, y, _width, fieldHeight) => {
      const foot = y + fieldHeight * caretShare(store.get()) + sizes.s1;
      if (foot > offset.current + height) scrollView.current?.scrollTo({ y: foot - height, animated: false });
    });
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
      onLayout={followCaret}
      style={styles.list}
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
          activeField={activeField}
        />
      ))}
    </ScrollView>
  );
};

const styles = StyleSheet.create({
  // Beside a list of names, it keeps a few lines.
  list: { flexBasis: 0, minHeight: 88 },
  content: { paddingBottom: sizes.s4 },
});
