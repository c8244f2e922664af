/*
 * Lays out a question for the sheet around it, which it reaches through `useSheet`. Declining
 * closes that sheet at once, while accepting keeps it open, with the button loading, until the
 * action has settled.
 */
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';

/** A title, a message, and decline and confirm buttons. Both close the prompt. */
export const PromptQuestion = ({
  title,
  text,
  onDecline,
  accept,
}: {
  title: string;
  text: string;
  onDecline?: () => void;
  /** A failure is only reported, so an action that can fail tells the user itself. */
  accept: { title: string; onPress: () => Promise<unknown> };
}) => {
  const { close } = useSheet();
  // Tied to the "Not now" button: `onDecline` isn't called from here when the sheet is closed in
  // another way.
  const decline = () => {
    onDecline?.();
    close();
  };
  const { run: proceed, isBusy } = useAsyncAction(async () => {
    // Catching the rejection here lets the next line run after a failure, too; otherwise the sheet
    // would stay open.
    await accept.onPress().catch(trackError);
    close();
  });
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader title={title} />
      <Text2 color="muted">{text}</Text2>
      <View style={styles.responses}>
        <ButtonV2 title="Not now" variant="secondary" width="flex1" onPress={decline} />
        <ButtonV2 title={accept.title} width="flex1" loading={isBusy} onPress={proceed} />
      </View>
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  responses: { flexDirection: 'row', gap: sizes.s2, marginTop: sizes.s6 },
});
