/*
 * Shows the settings menu as a list of rows with the build footer below. The rows come from
 * settingsRows, filtered by four conditions that are read from hooks on each render, so a row
 * appears or goes when its condition changes. Tapping a row either pushes its route or runs one of
 * the actions defined here.
 */
import { useCreateAccountIAPDisabled } from '@/account/useCreateAccountIAPDisabled';
import { StarterPackIcon } from '@/components/glyphs/drawings';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { FlashList } from '@/components/lists/FlashList';
import { useCommonFlatListExtraData } from '@/components/lists/useCommonFlatListExtraData';
import { buildScreen } from '@/components/screen/buildScreen';
import { MenuItem } from '@/components/settings/MenuItem';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { usePush } from '@/routing/useNavigationMethods';
import { supportUrl } from '@/settings';
import { useContactsPermission } from '@/state/ContactsPermission';
import { useCanAccessZints } from '@/state/useCanAccessZints';
import { useDevMode } from '@/state/useDevMode';
import { SettingsFooter } from './SettingsFooter';
import { type SettingsRow, settingsRows } from './settingsRows';
import { useLogOut } from './useLogOut';

/**
 * Three names have their own drawing or glyph set, and what remains must be an Ionicons name. A
 * row with an icon from elsewhere needs a branch before the last line.
 */
const RowIcon = ({ name }: { name: SettingsRow['icon'] }) => {
  const { colors } = useTheme();
  if (name === 'zint') return <Zint fill={colors.textDefault} />;
  if (name === 'starter-pack') return <StarterPackIcon size={20} />;
  if (name === 'hash') return <Octicons name={name} size={20} />;
  return <Ionicons name={name} size={20} />;
};

const SettingsScreenContent = () => {
  const push = usePush();
  const logOut = useLogOut();
  const extraData = useCommonFlatListExtraData();
  // These hooks are called inside the argument, but still unconditionally and in a fixed order, as
  // React requires.
  const rows = settingsRows({
    canAccessZints: useCanAccessZints(),
    contactsEnabled: useContactsPermission().contactsEnabled,
    canBuyStorage: !useCreateAccountIAPDisabled().disabled,
    devMode: useDevMode().devMode,
  });
  // The keys must match the action values in settingsRows. 'Log out' has an action and no route,
  // so it gets no arrow and a tap calls logOut, while 'Feeds' has a route and pushes it. The last
  // row is found by identity in the filtered list, so it stays right when the final rows are
  // hidden.
  const actions = { logOut, openSupport: () => openAddress(supportUrl).catch(trackError) };

  return (
    <>
      <FlashList
        data={rows}
        extraData={extraData}
        keyExtractor={row => row.name}
        renderItem={({ item: row }) => (
          <MenuItem
            name={row.name}
            icon={<RowIcon name={row.icon} />}
            showArrow={'route' in row}
            isLastItem={row === rows.at(-1)}
            onPress={'route' in row ? () => push(row.route, {}) : actions[row.action]}
          />
        )}
      />
      <SettingsFooter />
    </>
  );
};

export const SettingsScreen = buildScreen(
  { name: 'Settings', insetTabBarBgColor: true },
  SettingsScreenContent,
);
