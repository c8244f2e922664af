import { useState } from 'react';
import { StyleSheet } from 'react-native';
import type { IncludeReason } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Press } from '@/components/buttons/Press';
import { hitSlopXs } from '@/components/theme/hitSlop';
import { useTheme } from '@/components/theme/ThemeProvider';
import { KebabIcon } from '../header/icons';
import { MoreQuibActionsBottomSheet } from './MoreQuibActionsBottomSheet';

/** The three dots of a quib. */
export const MoreActionsButton = (sheet: {
  quib: QuibRecord;
  isPinned?: boolean;
  includeReason?: IncludeReason;
}) => {
  const { colors } = useTheme();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <Press
        accessibilityLabel="More"
        hitSlop={hitSlopXs}
        onPress={() => setIsOpen(true)}
        style={styles.button}
      >
        <KebabIcon size={16} color={colors.textFaint} />
      </Press>
      {isOpen && <MoreQuibActionsBottomSheet {...sheet} hideTipping onDismiss={() => setIsOpen(false)} />}
    </>
  );
};

const styles = StyleSheet.create({
  button: { width: 36, height: 36, alignItems: 'center', justifyContent: 'center' },
});
