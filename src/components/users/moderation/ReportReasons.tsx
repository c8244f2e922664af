import { StyleSheet } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';

export type ReportReasonsProps<Reason> = {
  subject: 'user' | 'quib';
  options: readonly { id: Reason; label: string; description: string }[];
  report: (reason: Reason) => Promise<unknown>;
  wrapError: (error: unknown) => Error;
  onSuccess: () => void;
};

/** The first step of a report: each row sends it with its reason. */
export const ReportReasons = <Reason extends string>({
  subject,
  options,
  report,
  wrapError,
  onSuccess,
}: ReportReasonsProps<Reason>) => {
  const { atoms } = useTheme();
  const toast = useRootToast();

  const { run: choose } = useAsyncAction(
    async (reason: Reason) => {
      await report(reason);
      onSuccess();
    },
    {
      onError: error => {
        trackError(wrapError(error));
        toast.show(`Failed to report ${subject}`, { type: 'danger', placement: 'top' });
      },
    },
  );

  return (
    <BottomSheetContentContainer>
      <Text2 role="heading" size="xl" weight="semibold">
        Why are you reporting this {subject}?
      </Text2>
      {options.map(({ id, label, description }, index) => (
        <Press
          key={id}
          onPress={() => choose(id)}
          style={[styles.row, index < options.length - 1 && atoms.borderB]}
          pressedStyle={atoms.opacity75}
        >
          <Text2 size="lg">{label}</Text2>
          <Text2 size="sm" color="muted">
            {description}
          </Text2>
        </Press>
      ))}
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({ row: { minHeight: 44, paddingVertical: sizes.s3, gap: sizes.s1 } });
