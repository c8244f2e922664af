/*
 * Lists the two developer tools and pushes the chosen one with empty params, so the frame fields
 * start from their remembered text and the domain field starts empty.
 */
import { ScrollView } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { MenuItem } from '@/components/settings/MenuItem';
import { usePush } from '@/routing/useNavigationMethods';

const DevToolsMenu = () => {
  const push = usePush();
  return (
    <ScrollView>
      <MenuItem name="Frames" onPress={() => push('DevToolsFrames', {})} />
      <MenuItem name="Domains" isLastItem onPress={() => push('DevToolsDomains', {})} />
    </ScrollView>
  );
};

export const DevToolsScreen = buildScreen({ name: 'DevTools' }, DevToolsMenu);
