/*
 * Lays out a title, a body and two buttons for a sheet. Cancel closes the sheet through its
 * context, whereas confirming only calls back: the caller does the work, drives `isBusy` and
 * closes the sheet afterwards.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

type SheetQuestionProps = PropsWithChildren<{
  title: string;
  /** The destructive button's label. */
  confirm: string;
  /**
   * While true, Cancel is disabled and the destructive button shows that it is loading.
   */
  isBusy: boolean;
  onConfirm: () => unknown;
}>;

/** The body of a sheet that asks before something is lost, and stays open while that happens. */
export const SheetQuestion = ({ title, confirm, isBusy, onConfirm, children }: SheetQuestionProps) => {
  const { close } = useSheet();
  return (
    <BottomSheetContentContainer style={styles.content}>
      <Text2 role="heading" size="xl" weight="semibold">
        {title}
      </Text2>
      <View style={styles.body}>{children}</View>
      <View style={styles.buttons}>
        <ButtonV2 title="Cancel" variant="tertiary" width="flex1" disabled={isBusy} onPress={close} />
        <ButtonV2 title={confirm} variant="destructive" width="flex1" loading={isBusy} onPress={onConfirm} />
      </View>
    </BottomSheetContentContainer>
  );
};

/**
 * `body` takes up the spare height, which keeps the buttons at the foot when the content is
 * shorter than the minimum.
 */
const styles = StyleSheet.create({
  content: { gap: sizes.s3, minHeight: 200, paddingTop: sizes.s6 },
  body: { flexGrow: 1 },
  buttons: { flexDirection: 'row', gap: sizes.s3, marginTop: sizes.s2 },
});
