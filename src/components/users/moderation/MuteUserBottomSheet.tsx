import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useMarkInvisible } from '@/api/users/visibility';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { openAddress } from '@/platform/openAddress';
import { blockingHelpUrl } from '@/settings';
import { visibilityDelayNote } from './visibilityTexts';

export type MuteUserRequest = {
  targetZun: number;
  /** As `resolveUsername` gives it. */
  username: string;
  source: 'quib' | 'profile' | 'direct-quib-request';
  block?: boolean;
};

const Explanation = ({ block }: { block: boolean }) => {
  const { atoms } = useTheme();
  return block ? (
    <Text2 color="muted">
      They won't appear in your feed and won't be able to reply, quote or mention you.{' '}
      <TextWithPress
        style={atoms.colorLink}
        onPress={() => void openAddress(blockingHelpUrl).catch(logErrorInDevOnly)}
      >
        Learn more
      </TextWithPress>
      .
    </Text2>
  ) : (
    <Text2 color="muted">
      They won't appear in your feed and they won't be able to start new DQ conversations with you.
    </Text2>
  );
};

const wordings = {
  mute: { action: 'Mute', outcome: 'muted', event: SharedAmpEvent.ClickMute },
  block: { action: 'Block', outcome: 'blocked', event: SharedAmpEvent.ClickBlock },
};

export const MuteUserBottomSheet = ({
  targetZun,
  username,
  source,
  block = false,
  onCancel,
  onMute,
}: MuteUserRequest & { onCancel: () => void; onMute: () => void }) => {
  const viewerZun = useCurrentUser()?.zun;
  const markInvisible = useMarkInvisible();
  const closeSheets = useCloseSheets();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const kind = block ? 'block' : 'mute';
  const { action, outcome, event } = wordings[kind];

  const { run, isBusy } = useAsyncAction(
    async () => {
      await markInvisible({ targetZun, viewerZun, block });
      toast.show(`${username} ${outcome}`, { type: 'generic' });
      trackEvent(event, { source });
      onMute();
      closeSheets();
    },
    {
      onError: error => {
        trackError(error);
        toast.show(`Failed to ${kind} ${username}`, { type: 'danger' });
      },
    },
  );

  return (
    <BottomSheetContentContainer style={styles.content}>
      <Text2 role="heading" size="lg" weight="semibold">
        {action} {username}?
      </Text2>
      <Explanation block={block} />
      <Text2 color="muted">{visibilityDelayNote}</Text2>
      <View style={styles.buttons}>
        <ButtonV2 title="Cancel" variant="tertiary" width="flex1" disabled={isBusy} onPress={onCancel} />
        <ButtonV2 title={action} variant="destructive" width="flex1" loading={isBusy} onPress={run} />
      </View>
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s3 },
  buttons: { flexDirection: 'row', gap: sizes.s3, marginTop: sizes.s2 },
});
