import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDeleteStarterPack, useFetcAllStarterPackUsers } from '@/api/explore/starterPacks';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { StarterPackArt } from '@/components/explore/starterPackPieces';
import { ShareIcon } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { shareUrl } from '@/platform/shareUrl';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { useIsMounted, useOnMount } from '@/utilities/hooks';
import { resolveUsername } from '@/utilities/userNames';
import { packLink } from './packLinks';

type SheetProps = { starterPack: StarterPackRecord; onDismiss: () => void };

export const sharePack = (pack: StarterPackRecord) =>
  void shareUrl({ title: pack.name, url: packLink(pack) }).catch(logErrorInDevOnly);

export const StarterPackActionsModal = ({ starterPack, onDismiss }: SheetProps) => {
  const { id, creator } = starterPack;
  const { trackEvent } = useAnalytics();
  const { afterWork } = useNavigationMethods();
  const fetchAllUsers = useFetcAllStarterPackUsers();
  const deleteStarterPack = useDeleteStarterPack();
  const onError = useFailureToast();
  const isMounted = useIsMounted();

  const edit = useAsyncAction(
    async () => {
      const users = await fetchAllUsers({ id });
      // Closing the sheet while the members load cancels the edit.
      if (!isMounted()) return;
      const items = users.map(item => ({ type: 'account' as const, item }));
      afterWork(({ navigate }) =>
        navigate('CreateStarterPack', { existingStarterPack: { ...starterPack, items } }),
      );
    },
    { onError },
  );

  const remove = async () => {
    const question = { title: 'Delete starter pack', message: 'Are you sure?', confirm: 'Delete' };
    if (!(await askToConfirm({ ...question, isDestructive: true }))) return;
    trackEvent(SharedAmpEvent.DeleteStarterPack, { starterPackId: id });
    deleteStarterPack({ zun: creator.zun, id }).catch(onError);
    onDismiss();
    afterWork(({ navigate }) => navigate('StarterPacks', {}));
  };

  return (
    <AutoDisplayingBottomSheetModal name="starterPackActionsModal" onDismiss={onDismiss}>
      <BottomSheetContentContainer>
        <ButtonGroup
          options={[
            {
              label: 'Edit',
              icon: 'pencil',
              enableHaptics: true,
              disabled: edit.isBusy,
              onPress: edit.run,
            },
            {
              label: 'Delete',
              icon: 'trash',
              enableHaptics: true,
              destructive: true,
              onPress: remove,
            },
          ]}
        />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

export const NewStarterPackModal = ({ starterPack, onDismiss }: SheetProps) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const { id, name, creator } = starterPack;
  useOnMount(() => trackEvent(SharedAmpEvent.ViewStarterPackCreatedModal));
  const share = () => {
    trackEvent(SharedAmpEvent.PressShareStarterPack, {
      via: 'starter pack created',
      starterPackId: id,
      starterPackName: name,
    });
    sharePack(starterPack);
  };
  return (
    <AutoDisplayingBottomSheetModal name="newStarterPackModal" onDismiss={onDismiss}>
      <BottomSheetContentContainer style={styles.content}>
        <View>
          <Text2 role="heading" size="xl" weight="semibold">
            Share starter pack
          </Text2>
          <Text2 color="muted">Share this starter pack to help your friends curate a community</Text2>
        </View>
        <View style={[styles.card, atoms.roundedLg, { backgroundColor: colors.actionPrimary }]}>
          <StarterPackArt height={88} />
          <Text2 size="2xl" weight="semibold" color="light" align="center" numberOfLines={2}>
            {name}
          </Text2>
          <Text2 color="light">Starter pack by {resolveUsername(creator)}</Text2>
        </View>
        <ButtonV2 title="Share link" variant="secondary" Icon={ShareIcon} onPress={share} />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s3 },
  card: { minHeight: 180, alignItems: 'center', justifyContent: 'center', padding: sizes.s4 },
});
