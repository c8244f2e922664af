import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { apiChainDisplayName } from '@/wallet/chains';
import { formatFees } from './swapFigures';

type Explanation = { title: string; message: string };

const slippageInfo = {
  title: 'Slippage',
  message: 'If the price changes by more than this amount, the trade will not execute.',
};
const feesInfo = { title: 'Fees', message: 'Onchain charges to complete your transaction.' };

const DetailsPanelInfo = ({ title, message, onDismiss }: Explanation & { onDismiss: () => void }) => {
  const { colors } = useTheme();
  const sheet = useRef<{ dismiss: () => void }>(null);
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
        <ButtonV2 title="Okay" width="full" onPress={() => sheet.current?.dismiss()} />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const Row = ({ label, value, onExplain }: { label: string; value: string; onExplain?: () => void }) => {
  const { colors } = useTheme();
  const name = <Text2 color="muted">{label}</Text2>;
  return (
    <View style={styles.row}>
      {onExplain ? (
        <Press
          accessibilityLabel={`About ${label.toLowerCase()}`}
          hitSlop={hitSlop}
          style={styles.label}
          onPress={onExplain}
        >
          {name}
          <Octicons name="info" size={12} color={colors.textMuted} />
        </Press>
      ) : (
        name
      )}
      <Text2 weight="medium">{value}</Text2>
    </View>
  );
};

export const DetailsPanel = ({
  chain,
  slippagePct,
  fees,
}: {
  chain: string;
  slippagePct?: number;
  fees?: number;
}) => {
  const [explanation, setExplanation] = useState<Explanation>();
  return (
    <View style={styles.panel}>
      <Row label="Chain" value={apiChainDisplayName(chain)} />
      {!!slippagePct && (
        <Row
          label={slippageInfo.title}
          value={`${slippagePct.toFixed(2)}%`}
          onExplain={() => setExplanation(slippageInfo)}
        />
      )}
      {!!fees && (
        <Row label={feesInfo.title} value={formatFees(fees)} onExplain={() => setExplanation(feesInfo)} />
      )}
      {explanation && <DetailsPanelInfo {...explanation} onDismiss={() => setExplanation(undefined)} />}
    </View>
  );
};

const styles = StyleSheet.create({
  panel: { paddingHorizontal: sizes.s4 },
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', minHeight: 48 },
  label: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  message: { marginTop: sizes.s3, marginBottom: sizes.s5 },
});
