/*
 * Renders the text field and buttons of the frame held by FrameProvider. planButtons decides each
 * button's width, glyph and accent, and useFrameButtonPress carries out the press. The text lives
 * in the provider, not here, because the provider's requests send it along. One lock covers the
 * field and all the buttons while any action or frame load is under way.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { BottomSheetTextInput } from '@/components/fields/BottomSheetTextInput';
import { TextInput } from '@/components/fields/TextInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { type ButtonPlan, planButtons } from '@/miniapps/olderFrames/frameLayout';
import { fitsFrameInput } from '@/miniapps/olderFrames/frameState';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';
import { useFrame } from './FrameProvider';
import { useFrameButtonPress } from './useFrameButtonPress';

/**
 * A component of its own, so that the wallet hook runs just for buttons whose plan has the zap
 * glyph. Without a connected wallet it returns false, which React renders as nothing.
 */
const TransactionGlyph = ({ color }: { color: string }) =>
  usePreferredWallet().isConnected && <Octicons name="zap" size={12} color={color} />;

type ButtonProps = { plan: ButtonPlan; disabled: boolean; onPress: () => unknown };

const VellomireFrameButton = ({ plan, disabled, onPress }: ButtonProps) => {
  const { colors, atoms } = useTheme();
  const { button, glyph, width, isComposerActionDeepLink: isAccented } = plan;
  // An accented button takes the transaction background, and further down light semibold text to
  // go with it; change these together to keep the label readable.
  const backgroundColor = isAccented ? colors.bgActionFrameTx : colors.bgFrameAction;
  return (
    <Press
      accessibilityLabel={button.title}
      hitSlop={0}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.button,
        atoms.border,
        atoms.rounded,
        { width, backgroundColor },
        disabled && styles.dimmed,
      ]}
    >
      {glyph === 'zint' && <Zint size="base" />}
      <Text2
        size="sm"
        color={isAccented ? 'light' : 'default'}
        weight={isAccented ? 'semibold' : 'regular'}
        numberOfLines={1}
        style={styles.label}
      >
        {button.title}
      </Text2>
      {glyph === 'zap' && <TransactionGlyph color={colors.textFaint} />}
      {glyph === 'link-external' && <Octicons name={glyph} size={12} color={colors.textFaint} />}
    </Press>
  );
};

export type FrameControlsProps = { disabled?: boolean; inBottomSheet?: boolean; closeFrame?: () => void };

/** A frame's text field and buttons. */
export const FrameControls = ({ disabled = false, inBottomSheet, closeFrame }: FrameControlsProps) => {
  const { colors, atoms } = useTheme();
  const { frame, frameCount, inputText, setInputText, isTakingAction, isLoadingNextFrame } = useFrame();
  const { run: press, isBusy } = useFrameButtonPress(closeFrame);
  // Locks on any of four causes: the caller's wish, a press still being handled, a request in
  // flight, or a next frame whose image is still loading. Dropping one would let a second press
  // start against a frame that is about to be replaced.
  const isLocked = disabled || isBusy || isTakingAction || isLoadingNextFrame;
  // Both inputs get the same props and are controlled. Text that fitsFrameInput refuses never
  // reaches setInputText, so the value stays as it was before that keystroke.
  const Input = inBottomSheet ? BottomSheetTextInput : TextInput;
  // The key joins frameCount and position, so a new count remounts the buttons instead of reusing
  // them for another frame's actions: the second button goes from "0 1" to "1 1" when the count
  // rises from 0 to 1.
  return (
    <View style={[styles.controls, atoms.borderT]}>
      {!!frame.inputText && (
        <Input
          variant="well"
          inputStyle={[atoms.border, { backgroundColor: colors.bgAppStart }]}
          accessibilityLabel={frame.inputText}
          placeholder={frame.inputText}
          value={inputText}
          editable={!isLocked}
          onChangeText={text => fitsFrameInput(text) && setInputText(text)}
        />
      )}
      <View style={styles.buttons}>
        {planButtons(frame).map((plan, position) => (
          <VellomireFrameButton
            // biome-ignore lint/suspicious/noArrayIndexKey: a frame can give two buttons one index
            key={`${frameCount} ${position}`}
            plan={plan}
            disabled={isLocked}
            onPress={() => press(plan)}
          />
        ))}
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  controls: { gap: sizes.s2, padding: sizes.s2 },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', rowGap: sizes.s2 },
  button: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: sizes.s1, height: 44 },
  label: { maxWidth: '80%' },
  dimmed: { opacity: 0.5 },
});
