import { Pressable, StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useStarterPacks } from '@/api/explore/starterPacks';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import { Button } from '@/components/buttons/Button';
import { Press } from '@/components/buttons/Press';
import { usePagedListProps } from '@/components/lists/PagedList';
import { CollapsibleTabsList } from '@/components/tabs/collapsibleLists';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { StarterPackArt, StarterPackTile } from './starterPackPieces';

const CreateStarterPackPressable = () => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const create = () => {
    trackEvent(SharedAmpEvent.PressCreateStarterPackOnStarterPacks);
    push('CreateStarterPack', {});
  };
  return (
    // Screen readers and keyboards get the button, which does the same.
    <Pressable
      accessible={false}
      tabIndex={-1}
      onPress={create}
      style={({ pressed }) => [
        styles.card,
        atoms.roundedLg,
        { backgroundColor: colors.actionPrimary, opacity: pressed ? 0.85 : 1 },
      ]}
    >
      <StarterPackArt height={120} />
      <Text2 role="heading" size="xl" weight="semibold" color="light" align="center">
        Create a starter pack
      </Text2>
      <Text2 color="light" align="center">
        Help your friends curate a community
      </Text2>
      <Button
        title="Create"
        size="sm"
        minWidth={120}
        style={[styles.create, { backgroundColor: colors.textLight }]}
        textStyle={{ color: colors.actionPrimary }}
        onPress={create}
      />
    </Pressable>
  );
};

const StarterPackRow = ({ pack, isOnProfile }: { pack: StarterPackRecord; isOnProfile: boolean }) => {
  const { atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const open = () => {
    trackEvent(
      isOnProfile ? SharedAmpEvent.PressStarterPackOnProfile : SharedAmpEvent.PressStarterPackOnStarterPacks,
    );
    push('StarterPack', { starterPackId: encodeURI(pack.id) });
  };
  return (
    <Press onPress={open} style={[styles.row, atoms.borderB]}>
      <StarterPackTile size={48} iconSize={isOnProfile ? 24 : 32} />
      <View style={styles.texts}>
        <Text2 weight="semibold" numberOfLines={2}>
          {pack.name}
        </Text2>
        {isOnProfile && (
          <Text2 size="sm" numberOfLines={3}>
            {pack.description}
          </Text2>
        )}
      </View>
    </Press>
  );
};

/** The list props for a user's packs. The viewer's own list ends with the card that starts a new one. */
export const useStarterPackListProps = ({ zun, isOnProfile }: { zun: number; isOnProfile: boolean }) => {
  const packs = useStarterPacks({ zun });
  const isOwn = useCurrentUser()?.zun === zun;
  const items = packs.flatData ?? [];
  return usePagedListProps({
    name: 'StarterPacks',
    items,
    query: packs,
    emptyIcon: 'people',
    emptyMessage: isOwn ? '' : "This user hasn't created any starter packs yet.",
    keyExtractor: pack => pack.id,
    renderItem: ({ item }) => <StarterPackRow pack={item} isOnProfile={isOnProfile} />,
    ListFooterComponent: isOwn ? <CreateStarterPackPressable /> : null,
  });
};

/** A profile's "Starter Packs" tab. */
export const UserStarterPacks = ({ zun }: { zun: number }) => (
  <CollapsibleTabsList {...useStarterPackListProps({ zun, isOnProfile: true })} />
);

const styles = StyleSheet.create({
  card: { alignItems: 'center', gap: sizes.s1, margin: sizes.s3, padding: sizes.s5 },
  create: { marginTop: sizes.s3 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 72,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s3,
  },
  texts: { flex: 1, gap: sizes.s1 },
});
