/*
 * Picks the 48 by 48 picture that stands for an activity entry, from the entry's type, its status
 * and the assets it moved. An entry that moved nothing gets a plain tile, a swap shows two
 * overlapping tokens, an NFT fills a tile with its image, and the rest show one token with a
 * badge. The checks run in that order, so a swap keeps its two icons even if an NFT comes first in
 * it.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import type { ActivityEntry, StateChange } from '@/api/records/Wallet';
import { Octicons } from '@/components/glyphs/glyphSets';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Spinning } from '@/components/wallet/ActivitySpinner';
import { FungibleTokenIcon } from '@/components/wallet/FungibleTokenIcon';
import { CheckIcon, LineIcon, linePaths } from '@/components/wallet/icons';
import { changesOf, isNft } from './entryTexts';

/**
 * Types that aren't listed here, such as a constructor call, get no badge unless their status
 * supplies one.
 */
const badgePaths = new Map([
  ['receive', 'M12 4v16M5 13l7 7 7-7'],
  ['send', linePaths.paperPlane],
  ['approve', linePaths.check],
  ['mint', 'M12 5v14M5 12h14'],
  ['burn', 'M5 12h14'],
]);

/**
 * Looked up before the type's path, so a failed send shows the cross and not the paper plane. A
 * confirmed entry has no path here and falls through to its type.
 */
const statusPaths = new Map([
  ['pending', 'M21 12a9 9 0 1 1-6.2-8.6'],
  ['failed', linePaths.cross],
]);

const ActivityTypeBadge = ({ path, status }: { path: string; status: string }) => {
  const { colors } = useTheme();
  const glyph = (
    <LineIcon
      path={path}
      size={path === linePaths.paperPlane ? 10 : 12}
      strokeWidth={2.5}
      color={colors.textLight}
    />
  );
  return (
    <View
      style={[styles.badge, { backgroundColor: status === 'failed' ? colors.actionDanger : colors.bgAction }]}
    >
      {status === 'pending' ? <Spinning>{glyph}</Spinning> : glyph}
    </View>
  );
};

export const ActivityTile = ({ children, isPurple }: PropsWithChildren<{ isPurple?: boolean }>) => {
  const { colors } = useTheme();
  return (
    <View style={[styles.tile, { backgroundColor: isPurple ? colors.bgLightPurple : colors.bgElevated }]}>
      {children}
    </View>
  );
};

/**
 * Accepts undefined because a swap may have only one known side, as a failed one that lists just
 * what was spent; the icon then gets neither image nor symbol.
 */
const faceOf = (change: StateChange | undefined) => ({
  iconUrl: change?.assetMetadata?.assetLogoUrl,
  symbol: change?.assetMetadata?.symbol,
});

export const ActivityTokenIcon = ({ item }: { item: ActivityEntry }) => {
  const { colors } = useTheme();
  const { type, status } = item;
  const { first, gained, spent } = changesOf(item);

  // Approvals often move no asset, so the check mark is drawn here; the badge for approve serves
  // only those that do list a change.
  if (!first)
    return <ActivityTile>{type === 'approve' && <CheckIcon color={colors.textMuted} />}</ActivityTile>;
  if (type === 'swap') {
    return (
      <View style={styles.frame}>
        <FungibleTokenIcon {...faceOf(spent)} diameter={28} />
        <View style={[styles.bought, { backgroundColor: colors.bgAppStart }]}>
          <FungibleTokenIcon {...faceOf(gained)} diameter={30} />
        </View>
      </View>
    );
  }
  // The purple background belongs to the glyph that stands in for a missing image.
  if (isNft(first)) {
    const { iconUrl } = faceOf(first);
    return (
      <ActivityTile isPurple={!iconUrl}>
        {iconUrl ? (
          <SimplerRemoteImage uri={iconUrl} width={48} height={48} contentFit="contain" />
        ) : (
          <Octicons name="image" size={24} color={colors.textAction} />
        )}
      </ActivityTile>
    );
  }
  const path = statusPaths.get(status) ?? badgePaths.get(type);
  return (
    <View style={styles.frame}>
      <FungibleTokenIcon
        {...faceOf(first)}
        diameter={48}
        badge={path && <ActivityTypeBadge path={path} status={status} />}
      />
    </View>
  );
};

/**
 * The bought token's disc is 33 wide, 30 plus 1.5 of padding on both sides. Set in the lower right
 * of the 48 frame it starts at 15, and so covers part of the sold token, which reaches to 28.
 */
const styles = StyleSheet.create({
  frame: { width: 48, height: 48 },
  tile: {
    width: 48,
    height: 48,
    borderRadius: 12,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  badge: { width: 16, height: 16, borderRadius: 8, alignItems: 'center', justifyContent: 'center' },
  bought: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    width: 33,
    height: 33,
    padding: 1.5,
    borderRadius: 9999,
  },
});
