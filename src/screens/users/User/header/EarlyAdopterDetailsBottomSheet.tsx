import { LinearGradient } from 'expo-linear-gradient';
import { useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { Path } from 'react-native-svg';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { type DrawingProps, LineDrawing } from '@/components/glyphs/LineDrawing';
import { haloGradient } from '@/components/images/AvatarWithGradientBorder';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';

export const SproutIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={2}>
    <Path d="M12 21v-9" />
    <Path d="M12 15c-5 0-8-2.5-8-7 5 0 8 2.5 8 7z" />
    <Path d="M12 12c0-5 3-8 8-8 0 5-3 8-8 8z" />
  </LineDrawing>
);

export const EarlyAdopterDetailsBottomSheet = ({ onDismiss }: { onDismiss: () => void }) => {
  const { colors } = useTheme();
  const navigate = useNavigate();
  const sheet = useRef<{ close: () => void }>(null);
  const fundWallet = () => {
    sheet.current?.close();
    navigate('Wallet', {});
  };
  return (
    <AutoDisplayingBottomSheetModal name="earlyAdopbetDetailsBottomSheet" ref={sheet} onDismiss={onDismiss}>
      <BottomSheetContentContainer style={styles.content}>
        <View style={styles.title}>
          <LinearGradient colors={haloGradient} style={styles.ring}>
            <View style={[styles.icon, { backgroundColor: colors.bgAppStart }]}>
              <SproutIcon size={16} color={colors.textLink} />
            </View>
          </LinearGradient>
          <Text2 accessibilityRole="header" size="lg" weight="semibold">
            Early Adopter
          </Text2>
        </View>
        <Text2 color="muted" style={styles.text}>
          This user funded their Brimlark Wallet early and earned a limited-time profile halo.
        </Text2>
        <ButtonV2 title="Fund wallet" width="full" textSize="lg" onPress={fundWallet} />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s2 },
  title: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  ring: { padding: 2, borderRadius: 16 },
  icon: { width: 28, height: 28, borderRadius: 14, alignItems: 'center', justifyContent: 'center' },
  text: { marginBottom: sizes.s2 },
});
