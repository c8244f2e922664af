import type { ComponentType, ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { BottomSheetContentContainer } from './BottomSheetContentContainer';
import { BottomSheetHeader } from './BottomSheetHeader';

type ConfirmActionBottomSheetProps = {
  Icon: ComponentType<{ size?: number; color?: string }>;
  title: string;
  Body: string | ReactElement;
  destructive?: boolean;
  hideAreYouSure?: boolean;
  cancelText?: string;
  confirmText?: string;
  onCancel: () => unknown;
  onConfirm: () => unknown;
};

/** The body of a confirmation sheet; `useConfirmBottomSheet` supplies its handlers. */
export const ConfirmActionBottomSheet = ({
  Icon,
  title,
  Body,
  destructive = false,
  hideAreYouSure = false,
  cancelText = 'Cancel',
  confirmText = 'Confirm',
  onCancel,
  onConfirm,
}: ConfirmActionBottomSheetProps) => {
  const { colors } = useTheme();
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader
        title={title}
        Icon={Icon}
        iconSize={20}
        iconColor={destructive ? colors.textDanger : undefined}
        iconBgColor={destructive ? colors.bgLightRed : 'purple'}
      />
      <View style={styles.body}>
        {typeof Body === 'string' ? <Text2>{Body}</Text2> : Body}
        {!hideAreYouSure && <Text2 color="muted">Are you sure you want to proceed?</Text2>}
      </View>
      <View style={styles.buttons}>
        <ButtonV2 title={cancelText} variant="secondary" width="flex1" onPress={onCancel} />
        <ButtonV2
          title={confirmText}
          variant={destructive ? 'destructive' : 'primary'}
          width="flex1"
          onPress={onConfirm}
        />
      </View>
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  body: { gap: sizes.s3, marginBottom: sizes.s6 },
  buttons: { flexDirection: 'row', gap: sizes.s3 },
});
