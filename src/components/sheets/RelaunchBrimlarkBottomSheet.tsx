import { StyleSheet } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { BottomSheetContentContainer } from './BottomSheetContentContainer';
import { BottomSheetHeader } from './BottomSheetHeader';

const SyncIcon = (props: { size?: number; color?: string }) => <Octicons name="sync" {...props} />;

/** Asks for a restart that the app can't do by itself. */
export const RelaunchBrimlarkBottomSheet = ({ onConfirm }: { onConfirm: () => unknown }) => (
  <BottomSheetContentContainer>
    <BottomSheetHeader title="Relaunch Brimlark" Icon={SyncIcon} iconBgColor="purple" />
    <Text2 color="muted" style={styles.text}>
      To apply your changes, please close and reopen the app.
    </Text2>
    <ButtonV2 title="Continue" onPress={onConfirm} />
  </BottomSheetContentContainer>
);

const styles = StyleSheet.create({ text: { marginBottom: sizes.s6 } });
