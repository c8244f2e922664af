/*
 * Lists the chain, slippage and fees of a swap, and explains the last two in a bottom sheet. The
 * explanation held in state is what opens the sheet: pressing for one sets it, which mounts the
 * sheet, and dismissing the sheet clears it again.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { apiChainDisplayName } from '@/wallet/chains';
import { DetailRows } from '../DetailRows';

type Explanation = { title: string; message: string };

const slippageInfo = {
  title: 'Slippage',
  message: 'If the price changes by more than this amount, the trade will not execute.',
};
const feesInfo = { title: 'Fees', message: 'Onchain charges to complete your transaction.' };

/**
 * The button only asks the sheet to close, through the ref. The parent's state is cleared by
 * `onDismiss`; clearing it in the button instead would unmount the sheet at once.
 */
const DetailsPanelInfo = ({ title, message, onDismiss }: Explanation & { onDismiss: () => void }) => {
  const { colors } = useTheme();
  const sheet = useRef<{ close: () => void }>(null);
  return (
    <AutoDisplayingBottomSheetModal
      ref={sheet}
      name="detailsPanelInfoBottomSheet"
      displayedInModalPresentationScreen
      onDismiss={onDismiss}
    >
      <BottomSheetContentContainer>
        <View style={styles.label}>
          <Octicons name="info" size={18} color={colors.textLink} />
          <Text2 size="lg" weight="semibold" accessibilityRole="header">
            {title}
          </Text2>
        </View>
        <Text2 color="muted" style={styles.message}>
          {message}
        </Text2>
        <ButtonV2 title="Okay" width="full" onPress={() => sheet.current?.close()} />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

export const DetailsPanel = ({
  chain,
  slippagePct,
  fees,
}: {
  chain: string;
  slippagePct?: number;
  fees?: string;
}) => {
  // Undefined while no sheet is wanted. Both explanations share this one slot, so there is at most
  // one sheet at a time.
  const [explanation, setExplanation] = useState<Explanation>();
  // Builds a row that can be explained. The title of the explanation doubles as the label of the
  // row, so the two can't drift apart. The chain row is built without this and has no `onExplain`.
  const explained = (info: Explanation, text: string) => ({
    label: info.title,
    text,
    onExplain: () => setExplanation(info),
  });
  // A missing value spreads an empty array, which leaves its row out altogether. A slippage of 0
  // is falsy and is left out as well, while 0.5 reads "0.50%".
  return (
    <>
      <DetailRows
        rows={[
          { label: 'Chain', text: apiChainDisplayName(chain) },
          ...(slippagePct ? [explained(slippageInfo, `${slippagePct.toFixed(2)}%`)] : []),
          ...(fees ? [explained(feesInfo, fees)] : []),
        ]}
      />
      {explanation && <DetailsPanelInfo {...explanation} onDismiss={() => setExplanation(undefined)} />}
    </>
  );
};

const styles = StyleSheet.create({
  label: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  message: { marginTop: sizes.s3, marginBottom: sizes.s5 },
});
