/*
 * Draws the bar above a mini app, with its title in the middle and actions on the right, and
 * supplies the close button that goes on the left. The two are rendered in different parts of the
 * tree and line up only because they share the same top offset and height. useHeaderBottom gives
 * the same measure to the sheets as their top inset. The header also owns the open state of the
 * kebab menu, which is mounted only while open.
 */
import { type PropsWithChildren, useState } from 'react';
import { Platform, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useFavoriteFrame } from '@/components/miniApps/favorites/FavoriteFrameProvider';
import { SquareAddIcon } from '@/components/miniApps/icons';
import { KebabIcon } from '@/components/quibs/header/icons';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { Emit } from '@/miniapps/formats/host';
import { FrameKebabMenu } from './FrameKebabMenu';
import { headerText, type Launch, linkOf } from './launch';
import { useCloseScreen } from './useCloseScreen';

/**
 * Each side of the header is two buttons wide, or 88, even when it holds fewer.
 */
const buttonSize = 44;
/**
 * Used for the row's minimum height, the close button's box and useHeaderBottom, which must agree.
 */
const headerHeight = 52;

const HeaderAction = ({
  label,
  onPress,
  children,
}: PropsWithChildren<{ label: string; onPress: () => unknown }>) => (
  <Press accessibilityLabel={label} onPress={onPress} style={styles.button}>
    {children}
  </Press>
);

/** On iOS the modal begins below the status bar. */
const useHeaderTop = () => {
  const { top } = useSafeAreaInsets();
  return Platform.OS === 'ios' ? 0 : top;
};

/**
 * With a top inset of 24 this gives 76 on Android, but 52 on iOS, where the inset is not added.
 */
export const useHeaderBottom = () => useHeaderTop() + headerHeight;

/** Takes the header's left corner, but lies above the sheets: a page can keep one open for ever. */
export const CloseButton = () => {
  const { colors } = useTheme();
  // The same offset as the header's top margin, so that the button falls inside the row.
  const top = useHeaderTop();
  const close = useCloseScreen();
  return (
    <View style={[styles.close, { top }]}>
      <HeaderAction label="Close mini app" onPress={close}>
        <Octicons name="x" size={20} color={colors.textFaint} />
      </HeaderAction>
    </View>
  );
};

type FrameHeaderProps = {
  launch: Launch;
  /**
   * Undefined until the details are known; the header then offers no add button.
   */
  frame?: FrameDetails;
  emit: Emit;
  onRefresh: () => void;
};

export const FrameHeader = ({ launch, frame, emit, onRefresh }: FrameHeaderProps) => {
  const { colors, atoms } = useTheme();
  const top = useHeaderTop();
  // Adding goes through a confirmation that the provider owns, so a press here does not add the
  // frame directly.
  const { confirmAddFavoriteFrame } = useFavoriteFrame();
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const { title, byline } = headerText(launch, frame);

  // The empty view on the left is as wide as the actions on the right, which keeps the title
  // centred and leaves room for the close button. The add action shows only for a known frame that
  // is not yet a favourite. Its rejection is swallowed so that a failed confirmation does not
  // become an unhandled rejection.
  return (
    <View style={[styles.header, atoms.borderB, { marginTop: top }]}>
      <View style={styles.side} />
      <View style={atoms.flex1}>
        {/* The end of a domain is what tells whose it is. */}
        <Text2
          role="heading"
          size="sm"
          weight="medium"
          color="muted"
          align="center"
          numberOfLines={1}
          ellipsizeMode={byline ? 'tail' : 'head'}
        >
          {title}
        </Text2>
        {byline && (
          <Text2 size="xs" color="faint" align="center" numberOfLines={1}>
            {byline}
          </Text2>
        )}
      </View>
      <View style={[styles.side, styles.right]}>
        {frame && !frame.viewerContext?.favorited && (
          <HeaderAction
            label="Add to Brimlark"
            onPress={() => confirmAddFavoriteFrame({ frame, emit }).catch(() => {})}
          >
            <SquareAddIcon size={20} color={colors.textMuted} />
          </HeaderAction>
        )}
        <HeaderAction label="Mini app menu" onPress={() => setIsMenuOpen(true)}>
          <KebabIcon size={20} color={colors.textFaint} />
        </HeaderAction>
      </View>
      {isMenuOpen && (
        <FrameKebabMenu
          frame={frame}
          link={linkOf(launch, frame)}
          emit={emit}
          onRefresh={onRefresh}
          onClose={() => setIsMenuOpen(false)}
        />
      )}
    </View>
  );
};

/**
 * The close style is positioned absolutely with a zIndex of 1, which lifts it over its siblings;
 * its left offset repeats the header's horizontal padding.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: headerHeight,
    paddingHorizontal: sizes.s1,
  },
  close: { position: 'absolute', left: sizes.s1, zIndex: 1, height: headerHeight, justifyContent: 'center' },
  side: { flexDirection: 'row', width: buttonSize * 2 },
  right: { justifyContent: 'flex-end' },
  button: { width: buttonSize, height: buttonSize, alignItems: 'center', justifyContent: 'center' },
});
