/*
 * Shows a notice panel with a link to the channel help page, which opens in the in-app browser. It
 * takes no props, so the caller decides when the notice applies.
 */
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { logErrorInDevOnly } from '@/errors/devLog';
import { openInAppBrowser } from '@/platform/openAddress';
import { channelHelpUrl } from '@/settings';

/** Says that moderators removed the quib from its channel. */
export const NoLongerInChannel = () => {
  const { colors, atoms } = useTheme();
  // The press handler can't await the browser, so a rejected promise is caught and logged there;
  // otherwise it would surface as an unhandled rejection.
  return (
    <View style={[styles.panel, { backgroundColor: colors.bgElevated }]}>
      <Text2 size="sm" color="faint">
        This quib is no longer in the channel.{' '}
        <TextWithPress
          style={atoms.colorLink}
          onPress={() => void openInAppBrowser(channelHelpUrl).catch(logErrorInDevOnly)}
        >
          Learn more
        </TextWithPress>
      </Text2>
    </View>
  );
};

const styles = StyleSheet.create({ panel: { marginBottom: sizes.s3, padding: sizes.s3, borderRadius: 12 } });
