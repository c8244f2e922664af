import type { ReactNode } from 'react';
import { View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import { pageStyles } from '../onboarding/pageStyles';
import { useSyncHeaderDisableCancel } from '../onboarding/useSyncHeaderDisableCancel';
import type { ZunRegistration } from './useOnboardingRegisterZun';

/** Starts a registration and says how it goes on. Meanwhile the step can't be closed, unless it takes too long. */
export const RegistrationButtons = ({
  registration: { registering, registerButtonTitle, isOverdue },
  confirmingTitle,
  disabled,
  onPress,
  children,
}: {
  registration: ZunRegistration;
  /** Given while something else has to end before the registration can start. */
  confirmingTitle?: string;
  disabled?: boolean;
  onPress: () => void;
  children?: ReactNode;
}) => {
  const isBusy = registering || confirmingTitle !== undefined;
  useSyncHeaderDisableCancel(isBusy && !isOverdue);
  return (
    <View style={pageStyles.bottom}>
      {registering && (
        <Text2 size="sm" color="faint" align="center" accessibilityLiveRegion="polite">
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
