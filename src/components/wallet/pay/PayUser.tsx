/*
 * Shows the payment form for one payee, with a switch between paying in USDC and paying through
 * another service. The chosen tab is local state, and only that tab's form is mounted. The payment
 * itself comes in through the props, so it belongs to the parent and outlives a change of tab.
 */
import { type PropsWithChildren, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { FrameSmallIcon } from '@/components/miniApps/olderFrames/icons';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { BaseLogoIcon } from './icons';
import { hasOtherServices, PayWithOther } from './PayWithOther';
import { PayWithUSDC, type PayWithUSDCProps } from './PayWithUSDC';

type SegmentProps = PropsWithChildren<{ title: string; isSelected: boolean; onPress: () => void }>;

/**
 * Tells assistive technology which tab is selected through aria-selected, since sight alone gets
 * it from the background and the dimming.
 */
const Segment = ({ title, isSelected, onPress, children }: SegmentProps) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      accessibilityRole="tab"
      accessibilityLabel={title}
      aria-selected={isSelected}
      onPress={onPress}
      style={[styles.segment, atoms.rounded, isSelected && { backgroundColor: colors.bgSheet }]}
    >
      <View style={!isSelected && styles.dimmed}>{children}</View>
      <Text2 size="sm" weight="semibold" color={isSelected ? 'default' : 'muted'}>
        {title}
      </Text2>
    </Press>
  );
};

/**
 * The other services need only the payee, while the USDC form takes all the props. Switching
 * unmounts the form that is left, so anything kept in its own state starts afresh on return.
 */
export const PayUser = (props: PayWithUSDCProps) => {
  const { colors, atoms } = useTheme();
  // Starts on USDC. Without other services the switch isn't rendered, so nothing can turn this to
  // true.
  const [showsOthers, setShowsOthers] = useState(false);
  return (
    <>
      <View style={styles.header}>
        <Text2 role="heading" size="2xl" weight="semibold">
          Pay
        </Text2>
        {hasOtherServices && (
          <View
            role="tablist"
            style={[styles.switch, atoms.roundedLg, { backgroundColor: colors.bgElevated }]}
          >
            <Segment title="USDC" isSelected={!showsOthers} onPress={() => setShowsOthers(false)}>
              <BaseLogoIcon size={12} />
            </Segment>
            <Segment title="Other" isSelected={showsOthers} onPress={() => setShowsOthers(true)}>
              <FrameSmallIcon size={12} />
            </Segment>
          </View>
        )}
      </View>
      {showsOthers ? <PayWithOther user={props.user} /> : <PayWithUSDC {...props} />}
    </>
  );
};

/**
 * The dimming applies to the icon of an unselected segment. Its title is toned down by the muted
 * colour instead.
 */
const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  switch: { flexDirection: 'row', padding: sizes.s1 },
  segment: { flexDirection: 'row', alignItems: 'center', gap: 6, height: 32, paddingHorizontal: sizes.s3 },
  dimmed: { opacity: 0.5 },
});
