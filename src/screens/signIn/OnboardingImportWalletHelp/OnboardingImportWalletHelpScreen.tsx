/*
 * Shows a numbered guide to finding the recovery phrase in the app on another device. The steps
 * are constant data, built once when the module loads, and the screen maps them to list items, so
 * the guide is changed by editing the array alone.
 */
import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { OrderedListItem } from '@/components/text/OrderedListItem';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

/**
 * Used by two steps, between their words, so that both show the same symbol.
 */
const Gear = () => <Ionicons name="settings-outline" />;

/**
 * The order here is the order on screen, since each item's number comes from its index. The id
 * serves only as the React key and must be unique. The text is a node, not a string, because some
 * steps mix in bold words and icons.
 */
const steps: { id: string; text: ReactNode }[] = [
  { id: 'open', text: 'Open Brimlark on your other device' },
  { id: 'avatar', text: 'Tap your avatar on top left to open the sidebar' },
  {
    id: 'settings',
    text: (
      <Text2>
        Tap the gear icon <Gear /> to go to <Text2 weight="bold">Settings</Text2>
      </Text2>
    ),
  },
  {
    id: 'advanced',
    text: (
      <Text2>
        Tap <Gear /> <Text2 weight="bold">Advanced</Text2>
      </Text2>
    ),
  },
  {
    id: 'reveal',
    text: (
      <Text2>
        Tap <Text2 weight="bold">Reveal recovery phrase</Text2>
      </Text2>
    ),
  },
];

const OnboardingImportWalletHelpScreenContent = () => (
  <View style={styles.page}>
    <View style={styles.heading}>
      <Octicons name="device-mobile" size={20} />
      <Text2 size="lg" weight="semibold" accessibilityRole="header">
        Mobile
      </Text2>
    </View>
    {steps.map(({ id, text }, index) => (
      <OrderedListItem key={id} index={index} text={text} />
    ))}
  </View>
);

export const OnboardingImportWalletHelpScreen = buildScreen(
  { name: 'OnboardingImportWalletHelp' },
  OnboardingImportWalletHelpScreenContent,
);

const styles = StyleSheet.create({
  page: { gap: sizes.s3, paddingHorizontal: sizes.s4 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, marginBottom: sizes.s1 },
});
