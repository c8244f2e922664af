import { ScrollView } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { MenuItem } from '@/components/settings/MenuItem';
import { usePush } from '@/routing/useNavigationMethods';
import { useIsAdmin } from '@/state/useIsAdmin';

const adminRows = [
  { name: 'Connect Wallet', route: 'DebugConnectWallet' },
  { name: 'Embedded Wallet', route: 'DebugEmbeddedWallet' },
] as const;

const DebugMenuScreenContent = () => {
  const push = usePush();
  const rows = useIsAdmin() ? adminRows : [];
  return (
    <ScrollView>
      {rows.map(({ name, route }, index) => (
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
