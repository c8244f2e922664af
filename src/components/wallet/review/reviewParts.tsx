/*
 * Holds the small building blocks of the review screens: a header, boxes, rows, notes and the pair
 * of buttons. They keep no state and take what they show from props. The looks come from one style
 * sheet at the end, where optional styles are put after the basic ones to override them.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Well } from '@/components/layout/Well';
import { FrameIconImage } from '@/components/miniApps/FrameIconImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import type { RequesterContext } from '@/wallet/adapter';
import { shortenDomain } from './texts';

export type Decision = {
  /**
   * Holds back Confirm alone; Cancel stays available whatever its value.
   */
  disabled: boolean;
  onConfirm: () => void;
  onCancel: () => void;
};

/**
 * The domain is shortened before it is drawn, which leaves its last two labels whole. The explicit
 * space after "from" is needed, as JSX drops the one at a line's end.
 */
export const EthSendTransactionHeader = ({ context }: { context: RequesterContext }) => (
  <View style={styles.header}>
    <FrameIconImage imageUrl={context.iconUrl} size={44} />
    <View style={styles.fills}>
      <Text2 accessibilityRole="header" size="xl" weight="semibold">
        Review transaction
      </Text2>
      <Text2 size="sm" color="faint">
        from{' '}
        <Text2 size="sm" color="primary">
          {shortenDomain(context.domain)}
        </Text2>
      </Text2>
    </View>
  </View>
);

export const Box = ({ children }: PropsWithChildren) => <Well style={styles.box}>{children}</Well>;

/** Its children at both ends. */
export const Row = ({ children, wraps }: PropsWithChildren<{ wraps?: boolean }>) => (
  <View style={[styles.row, wraps && styles.wraps]}>{children}</View>
);

/** Its children side by side. */
export const Inline = ({ children, isRigid }: PropsWithChildren<{ isRigid?: boolean }>) => (
  <View style={[styles.inline, isRigid && styles.rigid]}>{children}</View>
);

/**
 * Shows the address uncut and lets it be selected, so that it can be compared or copied in full.
 */
export const WholeAddress = ({ address }: { address: string }) => (
  <Text2 size="xs" color="muted" selectable style={styles.address}>
    {address}
  </Text2>
);

export const Note = ({ text }: { text: string }) => (
  <Text2 size="sm" color="muted">
    {text}
  </Text2>
);

export const Buttons = ({ children }: PropsWithChildren) => <View style={styles.buttons}>{children}</View>;

/**
 * Both buttons share the width equally. Confirm is the last of the two and the guarded one.
 */
export const DecisionButtons = ({ disabled, onConfirm, onCancel }: Decision) => (
  <Buttons>
    <ButtonV2 title="Cancel" variant="secondary" width="flex1" onPress={onCancel} />
    <GuardedButton title="Confirm" width="flex1" disabled={disabled} onPress={onConfirm} />
  </Buttons>
);

/**
 * In a style array the later entry wins: `rigid` undoes the shrinking that `inline` allows, and
 * `wraps` sets the gap between wrapped lines to 0 while the one between neighbors stays. The
 * `minWidth` of 0 lets an inline group become narrower than its content in a browser, where a long
 * text would otherwise push its neighbor out.
 */
const styles = StyleSheet.create({
  fills: { flex: 1 },
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, marginBottom: sizes.s1 },
  box: { gap: sizes.s3 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: sizes.s3 },
  wraps: { flexWrap: 'wrap', rowGap: 0 },
  inline: { flexDirection: 'row', alignItems: 'center', flexShrink: 1, minWidth: 0, gap: sizes.s2 },
  rigid: { flexShrink: 0 },
  // Fits most of them on one line of a phone, rather than all but the last digit. Browsers break no word without a width.
  address: { letterSpacing: -0.25, maxWidth: '100%' },
  buttons: { flexDirection: 'row', gap: sizes.s3, marginTop: sizes.s1 },
});
