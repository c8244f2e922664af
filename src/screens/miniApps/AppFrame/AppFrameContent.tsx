/*
 * Shows one mini app: a header, the page itself, an optional primary button and a splash on top.
 * The page handle ties these together, as the message endpoint, the header's refresh and the page
 * view share it. What the page may do to the screen is gathered in one object and handed to
 * useHost. The splash starts visible and goes when hideSplash is called or the page fails.
 */
import { useIsFocused, useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useNonSuspenseFrameDetails } from '@/api/miniApps/frameDetails';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { renderPageFailure } from '@/components/miniApps/PageFailure';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { PrimaryButton } from '@/miniapps/bridge/arguments';
import { useWebViewRpcEndpoint } from '@/miniapps/bridge/useBridge';
import { usePageHandle } from '@/miniapps/bridge/usePageHandle';
import { isSecureUrl } from '@/miniapps/formats/domains';
import { useMarkWebViewCacheDirty } from '@/miniapps/WebViewCacheWiper';
import { PageView } from '@/platform/PageView';
import { useBackPress } from '@/platform/useBackPress';
import { hostnameOf, originOf } from '@/utilities/hostOf';
import { FrameHeader } from './FrameHeader';
import { type Launch, splashColorOf } from './launch';
import { useCloseScreen } from './useCloseScreen';
import { useHost } from './useHost';

/**
 * Also sets the splash's bottom padding and, divided by five, the image's corner radius of 17.6.
 */
const splashImageSize = 88;

const SplashScreen = ({ imageUrl, color }: { imageUrl?: string; color?: string }) => {
  // The theme is needed for the fallback colour, used when the launch gives no usable one.
  const { colors } = useTheme();
  return (
    <View
      role="progressbar"
      aria-label="Loading the mini app"
      style={[StyleSheet.absoluteFill, styles.splash, { backgroundColor: color ?? colors.bgAppStartLight }]}
    >
      <SimplerRemoteImage
        uri={imageUrl}
        width={splashImageSize}
        height={splashImageSize}
        style={styles.splashImage}
      />
    </View>
  );
};

/** Returns a function that turns off swiping down and the back button, for pages that have gestures of their own. */
const useDisableNativeGestures = () => {
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  const [isDisabled, setIsDisabled] = useState(false);
  // The empty handler is passed only while this screen is focused, so a screen opened on top is
  // not affected by it.
  useBackPress(isDisabled && isFocused ? () => {} : undefined);
  useEffect(() => {
    if (!isDisabled) return;
    navigation.setOptions({ gestureEnabled: false });
    // Gives the swipe back when the component unmounts, since the option belongs to the
    // navigator's screen and not to this state.
    return () => navigation.setOptions({ gestureEnabled: true });
  }, [isDisabled, navigation]);
  // One way: nothing in this hook sets the flag back to false, so the gestures stay off until
  // unmounting.
  return () => setIsDisabled(true);
};

export const AppFrameContent = (launch: Launch) => {
  const { url, name, splashImageUrl, debug } = launch;
  const { colors, atoms } = useTheme();
  const { bottom } = useSafeAreaInsets();
  // Does not suspend, so the page can start before its details arrive. Until then frame may be
  // undefined, which the header has to accept.
  const { data: frame } = useNonSuspenseFrameDetails({ domain: hostnameOf(url) });
  // Nothing sets this back to true, so a refresh or a retry loads the page without the splash.
  const [isSplashVisible, setIsSplashVisible] = useState(true);
  const [primaryButton, setPrimaryButton] = useState<PrimaryButton>();
  const disableNativeGestures = useDisableNativeGestures();
  const close = useCloseScreen();
  useMarkWebViewCacheDirty();

  const { page, onRestart, followPage } = usePageHandle();
  // The endpoint is given the origin of the launch address, not the whole address.
  const { endpoint, onMessage, emit } = useWebViewRpcEndpoint(page, originOf(url));
  const screen = {
    close,
    hideSplash: () => setIsSplashVisible(false),
    disableNativeGestures,
    setPrimaryButton,
  };
  useHost({ launch, frame, endpoint, emit, screen, followPage });

  // Undefined unless the launch gives # and three or six hex digits: #abc passes, while red and
  // #abcd do not. The page then falls back to bgMuted and the splash to bgAppStartLight.
  const splashColor = splashColorOf(launch);
  return (
    <View style={atoms.flex1}>
      <FrameHeader launch={launch} frame={frame} emit={emit} onRefresh={() => page.current?.reload()} />
      <View style={[atoms.flex1, { backgroundColor: colors.bgMuted }]}>
        {isSecureUrl(url) && (
          <PageView
            ref={page}
            url={url}
            title={name}
            backgroundColor={splashColor ?? colors.bgMuted}
            debug={debug}
            onMessage={onMessage}
            onRestart={onRestart}
            renderFailure={renderPageFailure}
            onFailure={screen.hideSplash}
          />
        )}
        {primaryButton && !primaryButton.hidden && (
          <View
            style={{
              padding: sizes.s3,
              paddingBottom: bottom + sizes.s3,
              backgroundColor: colors.bgAppStart,
            }}
          >
            <ButtonV2
              title={primaryButton.text ?? 'Prim'}
              onPress={() => emit({ event: 'primary_button_clicked' })}
            />
          </View>
        )}
        {isSplashVisible && <SplashScreen imageUrl={splashImageUrl} color={splashColor} />}
      </View>
    </View>
  );
};

/**
 * The bottom padding of 88 lifts the centred image by 44. With pointerEvents set to none, touches
 * pass through the splash to whatever lies beneath.
 */
const styles = StyleSheet.create({
  splash: {
    alignItems: 'center',
    justifyContent: 'center',
    paddingBottom: splashImageSize,
    pointerEvents: 'none',
  },
  splashImage: { borderRadius: splashImageSize / 5, overflow: 'hidden' },
});
