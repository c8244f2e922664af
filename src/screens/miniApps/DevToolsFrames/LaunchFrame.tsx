/*
 * Opens a frame directly from a typed url, with an optional splash image and background colour, or
 * from a list of demo apps taken from the settings. Typed and demo targets go through the same
 * `launch`, which adds the name, the preview context and the debug flag. The three fields are
 * remembered separately, and demos neither read nor change them.
 */
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useLaunchFrame } from '@/components/miniApps/useLaunchFrame';
import { sizes } from '@/components/theme/sizes';
import { demoAppOrigin, secondDemoApp, simpleSendAppOrigin } from '@/settings';
import { ToolField, ToolHeading, ToolLabel, ToolRow } from '../DevTools/toolParts';
import { useRememberedText } from './useRememberedText';

type Target = { url: string; splashImageUrl?: string; splashBackgroundColor?: string };

const demo = (origin: string, path: string, splashPath: string): Target => ({
  url: origin + path,
  splashImageUrl: origin + splashPath,
  splashBackgroundColor: '#F5F0EC',
});

/**
 * A demo whose origin isn't set in the settings yields a falsy entry, which the filter drops. With
 * none left, the "Demos" label is hidden as well. Titles serve as keys and so have to differ.
 */
const demos = [
  demoAppOrigin && { title: 'Demo', target: { url: demoAppOrigin } },
  secondDemoApp.origin && {
    title: secondDemoApp.name,
    target: demo(secondDemoApp.origin, '/framesV2', '/logo.png'),
  },
  simpleSendAppOrigin && {
    title: 'Simple Send',
    target: demo(simpleSendAppOrigin, '/appFrames/sendTx', '/flag_simple.png'),
  },
].filter(app => !!app);

/**
 * The given values are read when the fields first mount; changing them later doesn't alter the
 * text.
 */
export const LaunchFrame = (given: Partial<Target>) => {
  const launchFrame = useLaunchFrame();
  const url = useRememberedText('debug_app_frame.url', given.url);
  const image = useRememberedText('debug_app_frame.splash_image_url', given.splashImageUrl);
  const color = useRememberedText('debug_app_frame.splash_bg_color', given.splashBackgroundColor);

  const launch = (target: Target) =>
    launchFrame({ config: { name: 'Playground', ...target }, context: { type: 'dev_preview' }, debug: true });

  // An empty optional field is passed as undefined and not as an empty string, so the launch sees
  // it as not given.
  const launchTyped = () => {
    launch({
      url: url.text,
      splashImageUrl: image.text || undefined,
      splashBackgroundColor: color.text || undefined,
    });
    // Texts are stored on launch, not while typing, so an entry that was never launched isn't
    // remembered.
    for (const field of [url, image, color]) field.store();
  };
  // Also deletes the stored texts, so the next visit starts empty unless the route gives values.
  const reset = () => {
    for (const field of [url, image, color]) field.reset();
  };

  return (
    <>
      <ToolHeading title="Launch Frame" subtitle="Launch directly into a frame" />
      <ToolField label="URL" value={url.text} onChangeText={url.setTrimmed} />
      <ToolField label="Splash Image URL" value={image.text} onChangeText={image.setTrimmed} />
      <ToolField label="Splash Background Color" value={color.text} onChangeText={color.setText} />
      <ToolRow>
        <ButtonV2 title="Reset" variant="secondary" width="flex1" onPress={reset} />
        <ButtonV2 title="Launch" width="flex1" onPress={launchTyped} />
      </ToolRow>
      {demos.length > 0 && <ToolLabel text="Demos" />}
      <View style={styles.demos}>
        {demos.map(({ title, target }) => (
          <ButtonV2 key={title} title={title} variant="tertiary" height="sm" onPress={() => launch(target)} />
        ))}
      </View>
    </>
  );
};

const styles = StyleSheet.create({ demos: { flexDirection: 'row', flexWrap: 'wrap', gap: sizes.s2 } });
