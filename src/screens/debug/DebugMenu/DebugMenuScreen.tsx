/*
 * Lists the debug screens as a scrolling menu whose rows push the route they name. Rows for admins
 * follow the common ones. The route names have to exist in the DebugScreens table, which maps them
 * to components.
 */
import { ScrollView } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { MenuItem } from '@/components/settings/MenuItem';
import { usePush } from '@/routing/useNavigationMethods';
import { useIsAdmin } from '@/state/useIsAdmin';

/**
 * The names also serve as React keys, so they must stay unique across this list and adminRows.
 */
const commonRows = [
  ['Benchmarks', 'DebugBenchmarks'],
  ['Cryptography', 'DebugCryptography'],
  ['Passkeys', 'DebugPasskeys'],
  ['Errors', 'DebugErrors'],
  ['Logs', 'DebugLogs'],
  ['Feed', 'DebugFeed'],
  ['Images', 'DebugImages'],
  ['Navigate To', 'DebugNavigateTo'],
  ['Navigation History', 'DebugNavigationHistory'],
  ['Push Notifications', 'DebugPushNotifications'],
  ['Release', 'DebugRelease'],
  ['Storage', 'DebugStorage'],
  ['Sync Channel', 'DebugSyncChannel'],
  ['Timeout History', 'DebugTimeoutHistory'],
] as const;

const adminRows = [
  ['In-app Purchases', 'DebugInAppPurchases'],
  ['Contacts', 'DebugContacts'],
  ['Connect Wallet', 'DebugConnectWallet'],
  ['Scanner', 'DebugCamera'],
  ['User Quality', 'DebugUserQuality'],
  ['Embedded Wallet', 'DebugEmbeddedWallet'],
] as const;

const DebugMenuScreenContent = () => {
  const push = usePush();
  // The hook sits in the condition itself and so runs on every render; only the choice of rows
  // depends on it. Joining both lists first lets the last item be found by index.
  const rows = [...commonRows, ...(useIsAdmin() ? adminRows : [])];
  return (
    <ScrollView>
      {rows.map(([name, route], index) => (
        <MenuItem
          key={name}
          name={name}
          isLastItem={index === rows.length - 1}
          onPress={() => push(route, {})}
        />
      ))}
    </ScrollView>
  );
};

export const DebugMenuScreen = buildScreen({ name: 'DebugMenu' }, DebugMenuScreenContent);
