/*
 * Lists the stages of a recovery and marks the first ones as done. The caller passes a count, not
 * an index, so the order of the array is what ties each entry to a step number from
 * getRecoveryView.
 */
import { StyleSheet, View } from 'react-native';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

const steps = [
  { label: 'Confirm your email', description: 'Verify ownership of email address' },
  {
    label: 'Create new recovery phrase',
    description: 'Back up the recovery phrase so that you can log back in',
  },
  {
    label: 'Wait for review',
    description: 'The Brimlark team will review and send you an email in 72 hours',
  },
];

/**
 * The row is read out as one element, so its label has to say what sighted users get from the icon
 * and colour, for example "Confirm your email, done. Verify ownership of email address".
 */
const Step = ({ label, description, isDone }: (typeof steps)[number] & { isDone: boolean }) => {
  const { colors } = useTheme();
  return (
    <View
      style={styles.step}
      accessible
      accessibilityLabel={`${label}${isDone ? ', done' : ''}. ${description}`}
    >
      <Ionicons
        name={isDone ? 'checkmark-circle' : 'ellipse-outline'}
        size={36}
        color={isDone ? colors.textSuccess : colors.borderDefault}
      />
      <View style={styles.texts}>
        <Text2 weight="semibold" color={isDone ? 'success' : 'default'}>
          {label}
        </Text2>
        <Text2 size="sm" color="muted">
          {description}
        </Text2>
      </View>
    </View>
  );
};

/**
 * With done = 2, indexes 0 and 1 are checked and index 2 stays open; 3 checks the whole list.
 */
export const Steps = ({ done }: { done: number }) => (
  <View style={styles.list}>
    {steps.map((step, index) => (
      <Step key={step.label} {...step} isDone={index < done} />
    ))}
  </View>
);

const styles = StyleSheet.create({
  list: { gap: sizes.s6 },
  step: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  texts: { flex: 1, gap: 2 },
});
