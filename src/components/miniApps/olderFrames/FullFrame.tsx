/*
 * Draws the full card of an older frame: image, controls, error veils and domain link, all fed by
 * useFrame. When an action is answered, the state holds a nextFrame, and FrameImagePreloader loads
 * its image out of sight while Transition keeps the old content faded out. Its onDone calls
 * renderNextFrame, after which the new frame fades in and the card eases to its height. Until then
 * frame is still the old one, so the two must not be mixed up.
 */
import { type PropsWithChildren, useEffect, useRef, useState } from 'react';
import { type LayoutChangeEvent, Pressable, StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useCurrentUser } from '@/account/signedIn';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { Button } from '@/components/buttons/Button';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { clipped } from '@/platform/clipped';
import { openAddress } from '@/platform/openAddress';
import { isWebAddress } from '@/platform/openableAddress';
import { accountsWithoutFrameButtons } from '@/settings';
import { useHasLasted } from '@/utilities/hooks';
import { FrameControls, type FrameControlsProps } from './FrameControls';
import { FrameImage, FrameImagePreloader } from './FrameImage';
import { useFrame } from './FrameProvider';

/**
 * Sits inside the View around the image, so it covers the image alone and leaves the controls
 * below within reach.
 */
const AppErrorVeil = ({ message, onDismiss }: { message: string; onDismiss: () => void }) => {
  const { dark, colors, atoms } = useTheme();
  return (
    <View style={[styles.appVeil, { backgroundColor: dark ? '#000000CC' : '#FFFFFFE6' }]}>
      <View style={[styles.message, atoms.border, atoms.rounded, { backgroundColor: colors.bgFrameAction }]}>
        <Text2 role="alert" size="sm" numberOfLines={5} style={atoms.flex1}>
          {message}
        </Text2>
        <Press accessibilityLabel="Dismiss" onPress={onDismiss}>
          <Octicons name="x" size={16} color={colors.textDefault} />
        </Press>
      </View>
    </View>
  );
};

type PostErrorVeilProps = { title: string; details?: string; onDismiss: () => void };

/**
 * Rendered beside Transition rather than in it, so it covers the whole card, controls included,
 * and does not fade with the content.
 */
const PostErrorVeil = ({ title, details, onDismiss }: PostErrorVeilProps) => (
  <View role="alert" style={styles.postVeil}>
    <Text2 size="lg" weight="semibold" color="light">
      {title}
    </Text2>
    {!!details && (
      <Text2 size="sm" color="light" align="center">
        {details}
      </Text2>
    )}
    <Button title="Dismiss" size="sm" variant="translucentWhite" onPress={onDismiss} />
  </View>
);

/** Fades its content out while the next frame loads, and from then on eases to each new height. */
const Transition = ({ isLoading, children }: PropsWithChildren<{ isLoading: boolean }>) => {
  // The last real height of the content, kept in a ref because measuring alone needs no new
  // render.
  const measured = useRef<number>(undefined);
  // Undefined until the first load starts, so that until then the card simply follows its content
  // without easing.
  const [height, setHeight] = useState<number>();
  // The spinner's 575 ms outlast the 375 ms fade, so a quick answer brings no spinner and a slow
  // one shows it over an already empty area.
  const isSlow = useHasLasted(isLoading, 575);
  // Pins the height as loading begins, since easing needs a number to start from. It is not
  // released afterwards: content that measured 300 pins 300, and a next frame that measures 420
  // eases the card from 300 to 420 in 275 ms.
  useEffect(() => {
    if (isLoading) setHeight(measured.current);
  }, [isLoading]);

  const onLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // A covered screen measures as empty.
    if (layout.height <= 1) return;
    // The inner View is measured, not the animated one, whose height is set from here and would
    // just report itself.
    measured.current = layout.height;
    if (height !== undefined) setHeight(layout.height);
  };
  // The two durations match transitionProperty by position: height takes 275 ms, opacity 375 ms on
  // the way out and 275 ms on the way back.
  const style = {
    height,
    opacity: isLoading ? 0 : 1,
    transitionProperty: ['height' as const, 'opacity' as const],
    transitionDuration: [275, isLoading ? 375 : 275],
  };
  return (
    <>
      <Animated.View style={style}>
        <View onLayout={onLayout}>{children}</View>
      </Animated.View>
      {isSlow && <LoadingIndicator style={styles.spinner} />}
    </>
  );
};

/**
 * Gives the card's Pressable a handler, so it claims the press instead of passing it to a parent.
 */
const ignorePress = () => {};

export const FullVellomireFrameAttachmentContent = (props: FrameControlsProps) => {
  const { colors, atoms } = useTheme();
  const { frame, nextFrame, frameUrl, frameDomain, appError, postError, ...card } = useFrame();
  const trackQuibClick = useTrackQuibClick();
  const viewer = useCurrentUser();
  // A frame without buttons gets no controls at all, not even its text field. The account check
  // applies just to a signed-in viewer; with no viewer the buttons stay.
  const hasControls = !!frame.buttons?.length && !(viewer && accountsWithoutFrameButtons.has(viewer.zun));

  // Shared by the image and the domain link. The click is tracked first, and a failure to open the
  // address is recorded by trackError without disturbing the card.
  const open = () => {
    trackQuibClick({ type: QuibClickType.Frame });
    openAddress(frameUrl, isWebAddress).catch(trackError);
  };
  return (
    <View style={styles.attachment}>
      {/* A press on the field or a veil must not open the quib around the card. */}
      <Pressable
        accessible={false}
        tabIndex={-1}
        onPress={ignorePress}
        style={[
          styles.card,
          atoms.border,
          atoms.roundedLg,
          { backgroundColor: colors.bgFrameActionsUnderneath },
        ]}
      >
        <Transition isLoading={card.isLoadingNextFrame}>
          <View>
            <Press
              accessibilityRole="link"
              accessibilityLabel={`Open the frame at ${frameDomain}`}
              hitSlop={0}
              pressedStyle={null}
              onPress={open}
            >
              <FrameImage frame={frame} />
            </Press>
            {appError && <AppErrorVeil {...appError} onDismiss={card.dismissAppError} />}
          </View>
          {hasControls && <FrameControls {...props} />}
        </Transition>
        {postError && <PostErrorVeil {...postError} onDismiss={card.dismissPostError} />}
        {nextFrame && <FrameImagePreloader frame={nextFrame} onDone={card.renderNextFrame} />}
      </Pressable>
      {!!frameDomain && (
        <Press accessibilityRole="link" onPress={open} style={styles.domain}>
          <Text2 size="xs" color="muted" numberOfLines={1} ellipsizeMode="head">
            {frameDomain}
          </Text2>
        </Press>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  attachment: { marginTop: sizes.s2 },
  card: { ...clipped },
  appVeil: { position: 'absolute', inset: 0, justifyContent: 'flex-end', padding: sizes.s2 },
  message: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s3 },
  postVeil: {
    position: 'absolute',
    inset: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s2,
    padding: sizes.s3,
    backgroundColor: '#000000D9',
  },
  spinner: { position: 'absolute', inset: 0, pointerEvents: 'none' },
  domain: { alignSelf: 'flex-end', justifyContent: 'center', maxWidth: '100%', minHeight: 24 },
});
