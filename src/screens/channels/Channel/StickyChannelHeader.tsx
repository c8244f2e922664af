/*
 * Provides the bar that stays at the top of a channel page and the back button floating above it.
 * The bar is transparent over the cover at first; as the list scrolls, its background fades in and
 * the channel's title slides up into place. The screen owns both inputs, the scroll offset and the
 * bar's height: the bar measures itself, reports the height, and gets it back as a prop for
 * stickyLook. The back button is a separate component so that the screen can show it before there
 * is a channel.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import Animated, { type SharedValue, useAnimatedStyle, useDerivedValue } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Press } from '@/components/buttons/Press';
import { useChannelMenu } from '@/components/channels/ChannelMenu';
import { ChannelPicture } from '@/components/channels/ChannelPicture';
import { isManager, useUserChannelRole } from '@/components/channels/channelRole';
import { BellCheckFillIcon } from '@/components/channels/icons';
import { useChannelToggles } from '@/components/channels/useChannelToggles';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useGoBack, usePush } from '@/routing/useNavigationMethods';
import { ChannelHeaderImage, useCoverAction } from './ChannelHeaderImage';
import { stickyLook } from './channelPage';

/**
 * Also sets the bar's left padding, 34 plus a margin on either side, which keeps the title clear
 * of the back button. That button is not a child of the bar, so layout alone wouldn't make room
 * for it.
 */
const buttonSize = 34;
/** The buttons float over a photo, so they look the same in both themes. */
const onCover = { size: 16, color: 'white' };

const HeaderButton = ({
  label,
  onPress,
  children,
}: PropsWithChildren<{ label: string; onPress: () => unknown }>) => (
  <Press accessibilityLabel={label} onPress={onPress} style={styles.button}>
    {children}
  </Press>
);

/**
 * Used by both the bar and the back button, so their buttons line up below the status bar or
 * notch.
 */
const usePaddingTop = () => useSafeAreaInsets().top + sizes.s2;

export const FloatingBackButton = () => {
  const goBack = useGoBack();
  return (
    <View style={[styles.back, { top: usePaddingTop() }]}>
      <HeaderButton label="Back" onPress={() => goBack()}>
        <Ionicons name="chevron-back" {...onCover} />
      </HeaderButton>
    </View>
  );
};

const Buttons = ({ channel }: { channel: ChannelRecord }) => {
  const role = useUserChannelRole(channel);
  const { isFollowing, toggleFollowing, isNotified, toggleNotified } = useChannelToggles(
    channel,
    'channel sticky header',
  );
  const { openMenu } = useChannelMenu();
  const push = usePush();

  // Chooses one button, the first case that fits: managers invite, followers switch notifications,
  // and anyone else is offered Follow. A manager who also follows gets the invite button, so the
  // role test has to come first.
  const quickAction = () => {
    if (isManager(role)) {
      return (
        <HeaderButton
          label="Invite members"
          onPress={() => push('ChannelManageInvites', { channelKey: channel.key })}
        >
          <Octicons name="person-add" {...onCover} />
        </HeaderButton>
      );
    }
    if (isFollowing) {
      return (
        <HeaderButton
          label={isNotified ? 'Turn off notifications' : 'Turn on notifications'}
          onPress={toggleNotified}
        >
          {isNotified ? <BellCheckFillIcon {...onCover} /> : <Octicons name="bell" {...onCover} />}
        </HeaderButton>
      );
    }
    // Pressing this flips isFollowing, after which the bell takes its place and the menu button
    // appears beside it.
    return (
      <HeaderButton label="Follow" onPress={toggleFollowing}>
        <Text2 color="light" weight="semibold" style={styles.buttonTitle}>
          Follow
        </Text2>
      </HeaderButton>
    );
  };
  // The menu is shown for any role, not just managing ones, and for followers without a role.
  // Other viewers see Follow alone.
  return (
    <>
      {quickAction()}
      {(!!role || isFollowing) && (
        <HeaderButton label="Channel menu" onPress={() => openMenu('full')}>
          <Octicons name="kebab-horizontal" {...onCover} />
        </HeaderButton>
      )}
    </>
  );
};

/** Floats over the list. Scrolling animates it on the UI thread and never re-renders it. */
export const StickyChannelHeader = ({
  channel,
  scrollOffset,
  height,
  onHeight,
}: {
  channel: ChannelRecord;
  scrollOffset: SharedValue<number>;
  /**
   * The bar's own height as last reported through onHeight, 0 before the first layout. With no
   * scrolling that gives an opacity of 0 and a title offset of 42, so the background doesn't flash
   * before measurement.
   */
  height: number;
  onHeight: (height: number) => void;
}) => {
  // The same action as the cover's. The touch strip below is hidden from screen readers and the
  // tab order because the cover itself already offers it there.
  const coverAction = useCoverAction(channel);
  const paddingTop = usePaddingTop();
  // Separate values, so that the styles stop updating once the header has settled.
  const opacity = useDerivedValue(() => stickyLook(scrollOffset.get(), height).opacity);
  // Starts at 42, which pushes the title below the bar's visible area, where the hidden overflow
  // clips it, and falls to 0. For a height of 80 and a scroll offset of 144, 224 points are
  // covered, halfway from 192 to 256, so the title sits at 21.
  const titleOffset = useDerivedValue(() => stickyLook(scrollOffset.get(), height).titleOffset);
  const fade = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  const slide = useAnimatedStyle(() => ({ transform: [{ translateY: titleOffset.get() }] }));
  // Order decides what gets the touch: the strip comes first and lies beneath, the title lets
  // touches through to it, and the buttons come last and on top. The strip acts only at a scroll
  // offset of exactly 0; once scrolled it ignores taps, since it no longer lies over the same part
  // of the cover.
  return (
    <View
      style={[styles.header, { paddingTop }]}
      onLayout={({ nativeEvent: { layout } }) => layout.height > 0 && onHeight(layout.height)}
    >
      {/* At rest this strip lies over the cover, so it acts like it. */}
      <Pressable
        aria-hidden
        accessible={false}
        tabIndex={-1}
        onPress={() => scrollOffset.get() === 0 && coverAction?.open()}
        style={StyleSheet.absoluteFill}
      >
        <Animated.View style={[StyleSheet.absoluteFill, styles.background, fade]}>
          <ChannelHeaderImage url={channel.headerImageUrl} />
          <View style={[StyleSheet.absoluteFill, styles.shade]} />
        </Animated.View>
      </Pressable>
      <Animated.View aria-hidden style={[styles.title, slide]}>
        <ChannelPicture imageUrl={channel.fastImageUrl ?? channel.imageUrl} diameter={24} />
        <Text2 size="lg" weight="semibold" color="light" numberOfLines={1} style={styles.key}>
          {channel.key}
        </Text2>
      </Animated.View>
      <Buttons channel={channel} />
    </View>
  );
};

/**
 * The back button has the higher zIndex, 2 against 1, so the bar's touch strip can't cover it.
 */
const styles = StyleSheet.create({
  header: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    zIndex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingLeft: buttonSize + 2 * sizes.s3,
    paddingRight: sizes.s3,
    paddingBottom: sizes.s2,
    overflow: 'hidden',
  },
  background: { justifyContent: 'flex-end', backgroundColor: 'black' },
  shade: { backgroundColor: 'rgba(0, 0, 0, 0.3)' },
  title: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 6, pointerEvents: 'none' },
  key: { flexShrink: 1 },
  back: { position: 'absolute', left: sizes.s3, zIndex: 2 },
  button: {
    minWidth: buttonSize,
    height: buttonSize,
    borderRadius: buttonSize / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(36, 41, 46, 0.68)',
  },
  buttonTitle: { paddingHorizontal: sizes.s3 },
});
