import { View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { openAddress } from '@/platform/openAddress';
import { webOrigin } from '@/settings';

export const Terms = () => {
  const { atoms } = useTheme();
  const page = (title: string, path: string) => (
    <TextWithPress style={atoms.colorLink} onPress={() => openAddress(`${webOrigin}${path}`)}>
      {title}
    </TextWithPress>
  );
  return (
    <View>
      <ClearOfToasts />
      <Text2 size="sm" color="muted" align="center">
        By continuing, you agree to our {page('Terms of Service', '/~/terms-of-use')} and{' '}
        {page('Privacy Policy', '/~/privacy-policy')}.
      </Text2>
    </View>
  );
};
