import type { ComponentType, ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { BottomSheetContentContainer } from './BottomSheetContentContainer';
import { BottomSheetHeader } from './BottomSheetHeader';
import { useSheet } from './CurrentSheet';

type ConfirmActionBottomSheetProps = {
  Icon: ComponentType<{ size?: number; color?: string }>;
  title: string;
  Body: string | ReactElement;
  destructive?: boolean;
  hideAreYouSure?: boolean;
  confirmText?: string;
  onConfirm: () => unknown;
};

/** The body of a confirmation sheet. Both of its buttons close it. */
export const ConfirmActionBottomSheet = ({
  Icon,
  title,
  Body,
  destructive = false,
  hideAreYouSure = false,
  confirmText = 'Confirm',
  onConfirm,
}: ConfirmActionBottomSheetProps) => {
  const { colors } = useTheme();
  const { close } = useSheet();
  const confirm = () => {
    close();
    onConfirm();
  };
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
        <ButtonV2 title="Cancel" variant="secondary" width="flex1" onPress={() => close()} />
        <ButtonV2
          title={confirmText}
          variant={destructive ? 'destructive' : 'primary'}
          width="flex1"
          onPress={confirm}
        />
      </View>
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  body: { gap: sizes.s3, marginBottom: sizes.s6 },
  buttons: { flexDirection: 'row', gap: sizes.s3 },
});
