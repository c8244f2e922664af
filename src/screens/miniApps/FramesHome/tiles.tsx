/*
 * Draws the tiles of the mini apps home: one for a frame, and one that leads to the featured
 * frames, both built on a shared tile without state. A press on a frame's tile launches it, while
 * a long press gives haptic feedback and opens a bottom sheet to manage or remove it. Removal goes
 * through the favourites context, which the home screen provides around its grid.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useGloballyCachedFrame } from '@/api/miniApps/frames';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { FrameIconImage } from '@/components/miniApps/FrameIconImage';
import { useFavoriteFrame } from '@/components/miniApps/favorites/FavoriteFrameProvider';
import { GlobeIcon } from '@/components/miniApps/icons';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useOpenFrame } from '../useOpenFrame';

/**
 * Shared by the frame icons and the Explore box, so that both kinds of tile line up in the grid.
 */
const iconSize = 64;

type TileProps = { image: ReactNode; name: string; onPress: () => void; onLongPress?: () => void };

/**
 * After image and name are taken out, the rest holds the press handlers, so a tile without
 * onLongPress passes none on. The visible name is cut to one line, while the accessibility label
 * keeps it whole.
 */
const FrameTileContent = ({ image, name, ...handlers }: TileProps) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      {...handlers}
      accessibilityLabel={name}
      hitSlop={0}
      style={[styles.tile, atoms.roundedLg]}
      pressedStyle={{ backgroundColor: colors.bgHover }}
    >
      {image}
      <Text2 size="xs" align="center" numberOfLines={1} style={styles.name}>
        {name}
      </Text2>
    </Press>
  );
};

/**
 * Exists only while the tile holds a frame for it. Dismissing the sheet and choosing Manage both
 * call onClose, which clears that frame and so unmounts the menu.
 */
const TileMenu = ({ frame, onClose }: { frame: FrameDetails; onClose: () => void }) => {
  const { confirmRemoveFavoriteFrame } = useFavoriteFrame();
  const push = usePush();
  // Closes the menu before the push, because the tile can stay mounted beneath the settings screen
  // and would keep its sheet with it.
  const manage = () => {
    onClose();
    push('FrameSettings', { domain: frame.domain });
  };
  return (
    <AutoDisplayingBottomSheetModal name="frameActions" onDismiss={onClose}>
      <BottomSheetContentContainer>
        <ButtonGroup
          options={[
            { label: 'Manage', icon: 'tools', onPress: manage },
            {
              label: 'Remove from Brimlark',
              icon: 'x-circle',
              destructive: true,
              // The sheet tells the user of a failure.
              onPress: () => confirmRemoveFavoriteFrame({ frame }).catch(() => {}),
            },
          ]}
        />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

export const FrameTile = ({ frame: listed }: { frame: FrameDetails }) => {
  // From here on the tile uses the record that the cache hook returns, not the listed one, so
  // icon, name, launch and menu all agree.
  const frame = useGloballyCachedFrame(listed);
  const open = useOpenFrame(frame);
  const { triggerImpactAsync } = useHaptics();
  // The record rather than a flag: the cell may be recycled while its menu is open.
  const [menuFrame, setMenuFrame] = useState<FrameDetails>();
  // Doesn't wait for the haptic feedback, so the menu opens without delay.
  const openMenu = () => {
    void triggerImpactAsync();
    setMenuFrame(frame);
  };
  return (
    <>
      <FrameTileContent
        image={<FrameIconImage imageUrl={frame.iconUrl} size={iconSize} />}
        name={frame.name}
        onPress={open}
        onLongPress={openMenu}
      />
      {menuFrame && <TileMenu frame={menuFrame} onClose={() => setMenuFrame(undefined)} />}
    </>
  );
};

/**
 * Passes no long press handler, as there is no frame to manage or remove.
 */
export const FeaturedFramesTile = () => {
  const { dark, colors, atoms } = useTheme();
  const push = usePush();
  const image = (
    <View style={[styles.explore, atoms.border, { backgroundColor: colors.bgLightPurple }]}>
      <GlobeIcon size={31} color={dark ? colors.textLight : colors.textLink} />
    </View>
  );
  return <FrameTileContent image={image} name="Explore" onPress={() => push('FeaturedFrames')} />;
};

/**
 * The name stretches over the tile's 88 points although the other content is centred, so long
 * names are cut at that width. The Explore box has a corner radius of 64 / 5 = 12.8, which follows
 * iconSize if that changes.
 */
const styles = StyleSheet.create({
  tile: { width: 88, alignSelf: 'center', alignItems: 'center', gap: 7, paddingVertical: sizes.s2 },
  name: { alignSelf: 'stretch' },
  explore: {
    width: iconSize,
    height: iconSize,
    borderRadius: iconSize / 5,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
