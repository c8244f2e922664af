import { useState } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import type { IncludeReason } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Press } from '@/components/buttons/Press';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { KebabIcon } from '../header/icons';
import { MoreQuibActionsBottomSheet } from './MoreQuibActionsBottomSheet';

/** A quib's overflow menu button. */
export const MoreActionsButton = ({
  style,
  ...sheet
}: {
  quib: QuibRecord;
  isPinned?: boolean;
  includeReason?: IncludeReason;
  style?: StyleProp<ViewStyle>;
}) => {
  const { colors } = useTheme();
  // Stores the hash rather than a flag, because a recycled row shows another quib.
  const [openHash, setOpenHash] = useState<string>();
  const { hash } = sheet.quib;
  return (
    <>
      <Press accessibilityLabel="More" onPress={() => setOpenHash(hash)} style={[styles.button, style]}>
        <KebabIcon size={16} color={colors.textFaint} />
      </Press>
      {openHash === hash && (
        <MoreQuibActionsBottomSheet {...sheet} hideTipping onDismiss={() => setOpenHash(undefined)} />
      )}
    </>
  );
};

const styles = StyleSheet.create({
  // A full-size touch target; the negative margin keeps its layout size smaller.
  button: { width: 44, height: 44, margin: -sizes.s1, alignItems: 'center', justifyContent: 'center' },
});
