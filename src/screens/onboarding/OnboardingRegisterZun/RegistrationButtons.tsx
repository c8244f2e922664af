import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useHasLasted } from '@/utilities/hooks';
import type { ZunRegistration } from './useOnboardingRegisterZun';

/** In milliseconds. A slower registration continues, but the user may leave the screen. */
const maxWait = 60_000;

/**
 * Starts a registration and shows its progress. The step can't be closed meanwhile, unless it takes too long.
 */
export const RegistrationButtons = ({
  registration: { registering, registerButtonTitle },
  confirmingTitle,
  disabled,
  onPress,
  children,
}: {
  registration: ZunRegistration;
  /** Set while something else must finish before the registration can start. */
  confirmingTitle?: string;
  disabled?: boolean;
  onPress: () => void;
  children?: ReactNode;
}) => {
  const isBusy = registering || confirmingTitle !== undefined;
  const isOverdue = useHasLasted(isBusy, maxWait);
  useSyncHeaderDisableCancel(isBusy && !isOverdue);
  return (
    <View style={pageStyles.bottom}>
      {registering && (
        <Text2 size="sm" color="faint" align="center" accessibilityLiveRegion="polite" style={styles.note}>
          {isOverdue
            ? 'This takes longer than usual. Check your connection, or come back later: it goes on without you.'
            : 'May take up to 60 seconds'}
        </Text2>
      )}
      {!isBusy && children}
      <ButtonV2
        title={confirmingTitle ?? registerButtonTitle}
        loading={isBusy}
        disabled={disabled}
        onPress={onPress}
      />
    </View>
  );
};

const styles = StyleSheet.create({
  // Positioned absolutely above the button, so that it causes no layout shift.
  note: { position: 'absolute', bottom: '100%', left: 0, right: 0, paddingBottom: sizes.s3 },
});
