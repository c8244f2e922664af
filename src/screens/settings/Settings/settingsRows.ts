/**
 * Defines the settings menu in display order and picks the rows a user may see. Each row has
 * either a route to push or an action to run, and the screen tells them apart by which property is
 * present. A row with needs depends on the condition of that name, and the types below are derived
 * from this table, so they follow when a row changes.
 */
const rows = [
  { name: 'Zints', icon: 'zint', route: 'Zints', needs: 'canAccessZints' },
  { name: 'Starter Packs', icon: 'starter-pack', route: 'StarterPacks' },
  { name: 'Verified addresses', icon: 'link', route: 'ConnectedAddresses' },
  { name: 'Preferred wallet', icon: 'wallet-outline', route: 'PreferredWallet' },
  { name: 'My devices', icon: 'desktop-outline', route: 'MyDevices' },
  { name: 'Notifications', icon: 'notifications-outline', route: 'NotificationSettings' },
  { name: 'Contacts', icon: 'book-outline', route: 'ContactsUsers', needs: 'contactsEnabled' },
  { name: 'Storage', icon: 'server-outline', route: 'Storage', needs: 'canBuyStorage' },
  { name: 'Actions', icon: 'apps-outline', route: 'Actions' },
  { name: 'Muted Words', icon: 'volume-mute-outline', route: 'MutedKeywords' },
  { name: 'Feeds', icon: 'hash', route: 'Feeds' },
  { name: 'Data usage', icon: 'bar-chart-outline', route: 'DataUsage' },
  { name: 'Advanced', icon: 'settings-outline', route: 'Advanced' },
  { name: 'Developer', icon: 'construct-outline', route: 'DevTools', needs: 'devMode' },
  { name: 'Support', icon: 'help-buoy-outline', action: 'openSupport' },
  { name: 'Log out', icon: 'exit-outline', action: 'logOut' },
] as const;

export type SettingsRow = (typeof rows)[number];

/**
 * A new needs value becomes a required key here, so a caller that doesn't supply it fails the type
 * check.
 */
type Conditions = Record<Extract<SettingsRow, { needs: string }>['needs'], boolean>;

/**
 * Rows without needs stay, and the order is kept. With devMode false, 'Developer' drops out and
 * 'Support' follows 'Advanced'.
 */
export const settingsRows = (conditions: Conditions): SettingsRow[] =>
  rows.filter(row => !('needs' in row) || conditions[row.needs]);
