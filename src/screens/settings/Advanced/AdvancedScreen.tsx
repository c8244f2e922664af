import { ScrollView } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { AdvancedSignersProductsSection, ConnectedAppsSection } from './connectedAppsSections';
import { EnrollPasskeysSection } from './EnrollPasskeysSection';

const AdvancedScreenContent = () => (
  <ScrollView>
    <ConnectedAppsSection />
    <AdvancedSignersProductsSection />
    <EnrollPasskeysSection />
  </ScrollView>
);

export const AdvancedScreen = buildScreen({ name: 'Advanced' }, AdvancedScreenContent);
