import { useNavigation } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useStarterPack, useStarterPackUsers } from '@/api/explore/starterPacks';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import { IconButton } from '@/components/buttons/IconButton';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { Octicons, ShareIcon } from '@/components/glyphs/glyphSets';
import { FlashList } from '@/components/lists/FlashList';
import { usePagedListProps } from '@/components/lists/PagedList';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { sizes } from '@/components/theme/sizes';
import { User } from '@/components/users/User';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { useOnFocus } from '@/routing/useOnFocus';
import { decodePackId } from './packLinks';
import { StarterPackHeader } from './StarterPackHeader';
import { NewStarterPackModal, StarterPackActionsModal, sharePack } from './sheets';

const MoreIcon = ({ color }: { color: string }) => (
  <Octicons name="kebab-horizontal" size={16} color={color} />
);

/** Sharing for everybody; editing and deleting for the creator. */
const HeaderButtons = ({ starterPack }: { starterPack: StarterPackRecord }) => {
  const navigation = useNavigation();
  const { trackEvent } = useAnalytics();
  const isCreator = useCurrentUser()?.zun === starterPack.creator.zun;
  const [isMenuOpen, setIsMenuOpen] = useState(false);

  useEffect(() => {
    const share = () => {
      trackEvent(SharedAmpEvent.PressShareStarterPack, {
        via: 'starter pack header',
        starterPackName: starterPack.name,
      });
      sharePack(starterPack);
    };
    const openMenu = () => setIsMenuOpen(true);
    navigation.setOptions({
      headerRight: () => (
        <View style={styles.buttons}>
          <IconButton
            Icon={ShareIcon}
            size="34"
            variant="tertiary"
            accessibilityLabel="Share"
            onPress={share}
          />
          {isCreator && (
            <IconButton
              Icon={MoreIcon}
              size="34"
              variant="tertiary"
              accessibilityLabel="More"
              onPress={openMenu}
            />
          )}
        </View>
      ),
    });
  }, [navigation, trackEvent, starterPack, isCreator]);

  return (
    isMenuOpen && <StarterPackActionsModal starterPack={starterPack} onDismiss={() => setIsMenuOpen(false)} />
  );
};

const Members = ({ starterPack }: { starterPack: StarterPackRecord }) => {
  const { flatData, isError, isFetching, isFetchNextPageError, fetchNextPage, refetch } = useStarterPackUsers(
    {
      id: starterPack.id,
    },
  );
  const hasFailed = !isFetching && (flatData ? isFetchNextPageError : isError);
  const listProps = usePagedListProps({
    name: 'StarterPack',
    items: flatData ?? [],
    emptyMessage: '',
    query: { refetch, fetchNextPage: () => hasFailed || fetchNextPage(), isFetchingNextPage: isFetching },
    keyExtractor: userKeyExtractor,
    renderItem: ({ item }) => <User user={item} hideFollowsYou />,
    ListHeaderComponent: <StarterPackHeader starterPack={starterPack} />,
    ...(hasFailed && { ListFooterComponent: <LoadFailureIndicator retry={fetchNextPage} /> }),
  });
  return <FlashList {...listProps} />;
};

const StarterPack = ({ id, isNew }: { id: string; isNew: boolean }) => {
  const { starterPack } = useStarterPack({ id }).data;
  const [hasOfferedSharing, setHasOfferedSharing] = useState(false);
  return (
    <>
      <HeaderButtons starterPack={starterPack} />
      <Members starterPack={starterPack} />
      {isNew && !hasOfferedSharing && (
        <NewStarterPackModal starterPack={starterPack} onDismiss={() => setHasOfferedSharing(true)} />
      )}
    </>
  );
};

const StarterPackScreenContent = ({ route: { params } }: ScreenProps<'StarterPack'>) => {
  const starterPackId = decodePackId(params.starterPackId);
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(SharedAmpEvent.ViewStarterPack, { starterPackId }), starterPackId);
  return <StarterPack key={starterPackId} id={starterPackId} isNew={!!params.newlyCreatedStarterPack} />;
};

export const StarterPackScreen = buildScreen({ name: 'StarterPack' }, StarterPackScreenContent);

const styles = StyleSheet.create({
  // Native headers bring their own margin.
  buttons: { flexDirection: 'row', gap: sizes.s3, marginRight: Platform.OS === 'web' ? sizes.s4 : 0 },
});
