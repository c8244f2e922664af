import type { FlashListRef } from '@shopify/flash-list';
import { type RefObject, useRef, useState } from 'react';
import type {
  LayoutChangeEvent,
  NativeScrollEvent,
  NativeSyntheticEvent,
  ScrollViewInstance,
} from 'react-native';
import type { MessageRow } from './messageRows';
import {
  distanceToEnd,
  followsAfterScroll,
  isAtEnd,
  nearEndDistance,
  type ScrollPosition,
} from './scrollPosition';

const unmeasured: ScrollPosition = { offset: 0, contentHeight: 0, viewportHeight: 0 };

type Options = {
  opensAtEnd: boolean;
  /** False while newer pages remain: the list's end is then not the conversation's. */
  endsWithNewest: boolean;
  onMove: (position: ScrollPosition) => void;
};

/** Keeps an upright list at its end while messages, the keyboard or the composer change its size. */
export const useFollowEnd = (
  list: RefObject<FlashListRef<MessageRow> | null>,
  { opensAtEnd, endsWithNewest, onMove }: Options,
) => {
  const position = useRef(unmeasured);
  const lastScroll = useRef(unmeasured);
  const isFollowing = useRef(opensAtEnd);
  const isLeaving = useRef(false);
  const rowsHeight = useRef<number>(undefined);
  const isGliding = useRef(false);
  const [isFarFromEnd, setIsFarFromEnd] = useState(false);

  // The list's own `scrollToEnd` acts later, by which time the reader may have scrolled away.
  const moveToEnd = () => {
    const scrollView = list.current?.getNativeScrollRef() as unknown as ScrollViewInstance | null | undefined;
    scrollView?.scrollToEnd({ animated: isGliding.current });
  };

  // The list reports no scroll event for the move that makes up for an older page.
  const getPosition = () => ({
    ...position.current,
    offset: list.current?.getAbsoluteLastScrollOffset() ?? 0,
  });

  const update = (changes: Partial<ScrollPosition>) => {
    position.current = { ...getPosition(), ...changes };
    setIsFarFromEnd(!isFollowing.current && distanceToEnd(position.current) >= nearEndDistance);
    onMove(position.current);
  };
  const resize = (changes: Partial<ScrollPosition>) => {
    if (isFollowing.current) moveToEnd();
    update(changes);
  };

  const onScroll = ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) => {
    const next = {
      offset: nativeEvent.contentOffset.y,
      contentHeight: nativeEvent.contentSize.height,
      viewportHeight: nativeEvent.layoutMeasurement.height,
    };
    isFollowing.current =
      endsWithNewest &&
      !isLeaving.current &&
      followsAfterScroll(isFollowing.current, lastScroll.current, next);
    if (distanceToEnd(next) <= 1) isGliding.current = false;
    lastScroll.current = next;
    update(next);
  };

  // Size events arrive a frame later, which would show the list at the wrong place for that frame.
  const onCommitLayoutEffect = () => {
    const height = list.current?.getChildContainerDimensions().height;
    if (isFollowing.current && height !== rowsHeight.current) moveToEnd();
    rowsHeight.current = height;
  };

  const stopFollowing = () => {
    isFollowing.current = false;
  };

  /** For a move to a row, which starts with scroll events at the end. Call the returned function when it is over. */
  const leaveEnd = () => {
    stopFollowing();
    isLeaving.current = true;
    return () => {
      isLeaving.current = false;
      isFollowing.current = endsWithNewest && isAtEnd(getPosition());
    };
  };

  const scrollToEnd = ({ always = false, animated = true } = {}) => {
    const distance = distanceToEnd(position.current);
    if (isFollowing.current && (!always || distance <= 1)) return;
    if (!always && !(endsWithNewest && distance <= nearEndDistance)) return;
    isFollowing.current = true;
    isLeaving.current = false;
    // Gliding further would render every row on the way.
    isGliding.current = animated && distance < 2 * position.current.viewportHeight;
    moveToEnd();
  };

  return {
    isFarFromEnd,
    scrollToEnd,
    stopFollowing,
    leaveEnd,
    getPosition,
    followProps: {
      onScroll,
      onCommitLayoutEffect,
      onScrollBeginDrag: stopFollowing,
      onContentSizeChange: (_: number, contentHeight: number) => resize({ contentHeight }),
      onLayout: ({ nativeEvent }: LayoutChangeEvent) => resize({ viewportHeight: nativeEvent.layout.height }),
    },
  };
};
