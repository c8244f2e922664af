/*
 * Stacks the advanced settings in one scroll view and, when the route names a section, keeps the
 * view at its end until the user touches it. Content height, the requested section and the last
 * section reached together decide whether an effect scrolls.
 */
import type { ComponentRef } from 'react';
import { useEffect, useRef, useState } from 'react';
import { ScrollView } from 'react-native';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import {
  AdvancedProtectionModeSection,
  ChangeRecoveryAddressSection,
  DeleteAccountSection,
  DeveloperModeSection,
} from './accountSections';
import { AdvancedSignersProductsSection, ConnectedAppsSection } from './connectedAppsSections';
import { EnrollPasskeysSection } from './EnrollPasskeysSection';
import { ExportMnemonicSection } from './ExportMnemonicSection';

const AdvancedScreenContent = ({ route }: ScreenProps<'Advanced'>) => {
  // The value isn't matched to a particular section: whichever one is named, the view goes to the
  // end.
  const section = route.params?.section;
  const scrollView = useRef<ComponentRef<typeof ScrollView>>(null);
  // Zero means the content hasn't been measured yet, which holds back the first scroll.
  const [height, setHeight] = useState(0);
  // Holds the section itself instead of a flag, so a different section arriving while the screen
  // is mounted starts the scrolling again.
  const [reachedSection, setReachedSection] = useState<string>();
  // Height is a dependency so that growth scrolls again: if the content goes from 900 to 1100
  // before a touch, the effect runs a second time.
  useEffect(() => {
    if (section && height && reachedSection !== section) scrollView.current?.scrollToEnd({ animated: false });
  }, [section, height, reachedSection]);

  // The passkey section arrives late, so the end is followed until the user touches the screen.
  return (
    <ScrollView
      ref={scrollView}
      onContentSizeChange={(_, next) => setHeight(next)}
      onTouchStart={() => setReachedSection(section)}
      onPointerDown={() => setReachedSection(section)}
    >
      <ConnectedAppsSection />
      <AdvancedSignersProductsSection />
      <ExportMnemonicSection />
      <ChangeRecoveryAddressSection />
      <EnrollPasskeysSection />
      <AdvancedProtectionModeSection />
      <DeveloperModeSection />
      <DeleteAccountSection />
    </ScrollView>
  );
};

export const AdvancedScreen = buildScreen({ name: 'Advanced' }, AdvancedScreenContent);
