import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useFollowAllStarterPackUsers } from '@/api/explore/starterPacks';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { useArrivalGuard } from '@/components/buttons/useTapGuard';
import { StarterPackTile } from '@/components/explore/starterPackPieces';
import { Avatar } from '@/components/images/Avatar';
import { useLinkifyText } from '@/components/quibs/text/useLinkifyText';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { usePush } from '@/routing/useNavigationMethods';
import { resolveUsernameShort } from '@/utilities/userNames';

const useFollowAll = ({ id, name }: StarterPackRecord) => {
  const follower = useCurrentUser_UNSAFE();
  const followAll = useFollowAllStarterPackUsers();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  return useAsyncAction(
    async () => {
      trackEvent(SharedAmpEvent.PressFollowAllStarterPack, { starterPackId: id, starterPackName: name });
      await followAll({ id, follower });
      toast.show('Followed all! 🎉', { type: 'generic', duration: 3000, placement: 'bottom' });
    },
    { onError: useFailureToast() },
  );
};

export const StarterPackHeader = ({ starterPack }: { starterPack: StarterPackRecord }) => {
  const { atoms } = useTheme();
  const { name, description, creator } = starterPack;
  const push = usePush();
  const { run, isBusy } = useFollowAll(starterPack);
  const guard = useArrivalGuard();
  const { linkifiedText } = useLinkifyText({
    text: description ?? '',
    mentions: [],
    channelMentions: [],
    renderedImages: [],
  });
  return (
    <View style={[styles.header, atoms.borderB]}>
      <View style={styles.titleRow}>
        <StarterPackTile size={56} iconSize={32} />
        <View style={atoms.flex1}>
          <Text2 role="heading" size="2xl" weight="semibold" numberOfLines={3}>
            {name}
          </Text2>
          <View style={styles.byline}>
            <Text2 size="sm" color="muted">
              by
            </Text2>
            <Press
              accessibilityRole="link"
              onPress={() => push('User', { zun: creator.zun, username: creator.username })}
              style={styles.byline}
            >
              <Avatar pfpUrl={creator.pfp?.url} diameter={16} />
              <Text2 size="sm" color="muted">
                {resolveUsernameShort(creator)}
              </Text2>
            </Press>
          </View>
        </View>
      </View>
      <Text2 numberOfLines={12}>{linkifiedText}</Text2>
      <ButtonV2 title="Follow all" width="full" height="sm" loading={isBusy} guard={guard} onPress={run} />
    </View>
  );
};

const styles = StyleSheet.create({
  header: { gap: sizes.s3, padding: sizes.s4, paddingTop: sizes.s2 },
  titleRow: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  byline: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
