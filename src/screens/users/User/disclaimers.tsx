import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import type { UserRecord } from '@/api/records/UserRecord';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { getUserMarkInvisibleDisclaimer } from '@/components/users/moderation/visibilityTexts';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { nerfsHelpUrl } from '@/settings';
import { resolveUsername } from '@/utilities/userNames';

const Notice = ({ title, children }: PropsWithChildren<{ title: string }>) => {
  const { atoms } = useTheme();
  return (
    <View style={[styles.notice, atoms.borderT, atoms.borderB]}>
      <Text2 size="xl" weight="bold">
        {title}
      </Text2>
      {children}
    </View>
  );
};

export const UserVisibilityDisclaimer = ({ user }: { user: UserRecord }) => (
  <Notice title={getUserMarkInvisibleDisclaimer({ user, blocked: !!user.viewerContext?.blocking })}>
    <Text2 color="muted">To view their quibs, use the action menu above.</Text2>
  </Notice>
);

export const NerfedAccountDisclaimer = ({ user }: { user: UserRecord }) => {
  const { atoms } = useTheme();
  const isOwn = useCurrentUser()?.zun === user.zun;
  const subject = isOwn ? 'Your account' : resolveUsername(user);
  return (
    <Notice title={`${subject} is nerfed`}>
      <Text2 color="muted">
        {subject} is currently nerfed. {isOwn ? 'You' : 'They'} can still post to the Vellomire protocol, but
        will not appear on the Brimlark client.{' '}
        <TextWithPress style={atoms.colorLink} onPress={() => openAddress(nerfsHelpUrl).catch(trackError)}>
          Learn more
        </TextWithPress>
      </Text2>
    </Notice>
  );
};

const styles = StyleSheet.create({ notice: { gap: sizes.s1, padding: sizes.s4, marginTop: sizes.s2 } });
