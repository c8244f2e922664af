/*
 * Lays out the fixed part of the drawer: the account header and, between two borders, the links to
 * screens. Most presses go straight to the open callback with a route name and its parameters, and
 * the type of that callback ties the two together. The drawer's content supplies open and close,
 * and the feed list shows this menu as its header, so it scrolls with the feeds.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { StarterPackIcon } from '@/components/glyphs/drawings';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { RouteName, RouteParameters } from '@/routing/routes';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useCanAccessZints } from '@/state/useCanAccessZints';
import { userProfileQRCodePromptKey } from '@/storage/promptKeys';
import { AccountHeader } from './AccountHeader';
import { MenuItem } from './MenuItem';

/** Opens a screen in the tab behind the drawer. */
export type OpenFromDrawer = <Name extends RouteName>(name: Name, params: RouteParameters[Name]) => void;

/**
 * The icons in the menu differ a little in size, and MenuItem puts them in a column of fixed width
 * to keep the labels aligned.
 */
const styles = StyleSheet.create({ menu: { paddingVertical: sizes.s2 } });

/** The account header and the menu links. */
export const DrawerMenu = ({ open, close }: { open: OpenFromDrawer; close: () => void }) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  // Without access the link is left out altogether, not shown as disabled.
  const canAccessZints = useCanAccessZints();
  const { showGlobalPrompt } = useGlobalPrompts();
  const showQrCode = () => {
    // The QR code is a prompt and not a screen, so it doesn't go through open, which would close
    // the drawer by itself. Without this call the drawer would stay open.
    close();
    showGlobalPrompt({ key: userProfileQRCodePromptKey });
  };
  const manageChannels = () => {
    // Tracked before the screen is opened. Of the links here, this is the one that sends an event
    // of its own.
    trackEvent(SharedAmpEvent.ClickManageChannelsOnNav);
    open('ManageChannels', {});
  };
  return (
    <View>
      <AccountHeader
        onProfilePress={() => open('CurrentUser', {})}
        onQrCodePress={showQrCode}
        onSettingsPress={() => open('Settings', {})}
      />
      <View style={[styles.menu, atoms.borderT, atoms.borderB]}>
        <MenuItem
          icon={<Ionicons name="bookmark-outline" size={22} />}
          label="Bookmarks"
          onPress={() => open('Bookmarks', {})}
        />
        {canAccessZints && (
          <MenuItem
            icon={<Zint size={21} fill={colors.textDefault} />}
            label="Zints"
            onPress={() => open('Zints', {})}
          />
        )}
        <MenuItem
          icon={<StarterPackIcon size={23} />}
          label="Starter Packs"
          onPress={() => open('StarterPacks', {})}
        />
        <MenuItem
          icon={<Ionicons name="options-outline" size={22} />}
          label="Manage channels"
          onPress={manageChannels}
        />
        <MenuItem
          icon={<Ionicons name="add-circle-outline" size={23} />}
          label="Create a channel"
          onPress={() => open('CreateChannel', {})}
        />
      </View>
    </View>
  );
};
