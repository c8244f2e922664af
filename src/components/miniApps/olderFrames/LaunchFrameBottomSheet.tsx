/*
 * Shows a launched frame in a bottom sheet that opens by itself on mount, with a header when an
 * icon or title was given. Without a frame it shows a short text instead. Dismissing the sheet and
 * a closeFrame call from the controls both end in onClose, so that callback must put up with being
 * called twice.
 */
import { StyleSheet, View } from 'react-native';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { LaunchFrameParams } from './launchContext';
import { VellomireFrameAttachment } from './VellomireFrameAttachment';

type Props = { params: LaunchFrameParams; onClose: () => void };

/**
 * icon and title are taken out for the header; the rest, frameUrl, quibHash and quibZun, goes on
 * to the attachment unchanged.
 */
export const LaunchFrameBottomSheet = ({ params: { frame, icon, title, ...card }, onClose }: Props) => {
  const { colors } = useTheme();
  return (
    <AutoDisplayingBottomSheetModal name="launchFrame" onDismiss={onClose}>
      <BottomSheetContentContainer>
        {!!frame && !!(icon || title) && (
          <View style={styles.header}>
            {!!icon && <Octicons name={icon} size={18} color={colors.textDefault} />}
            <Text2 accessibilityRole="header" size="lg" weight="semibold" numberOfLines={1}>
              {title}
            </Text2>
          </View>
        )}
        {frame ? (
          <VellomireFrameAttachment {...card} frame={frame} inBottomSheet closeFrame={onClose} />
        ) : (
          <Text2 color="muted">No frame</Text2>
        )}
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, marginBottom: sizes.s1 },
});
