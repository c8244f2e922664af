import { ScrollView } from 'react-native';
import { buildScreen } from '@/components/screen/buildScreen';
import { AdvancedSignersProductsSection, ConnectedAppsSection } from './connectedAppsSections';

const AdvancedScreenContent = () => (
  <ScrollView>
    <ConnectedAppsSection />
    <AdvancedSignersProductsSection />
  </ScrollView>
);

export const AdvancedScreen = buildScreen({ name: 'Advanced' }, AdvancedScreenContent);
