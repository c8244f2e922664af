/*
 * Lets the user add a profile picture and completes the step with it. usePickPfp supplies the
 * picture's URL, and that URL alone switches the preview, the button's label and icon and the
 * hint, and is needed to enable Continue. Pressing Continue hands save to finish, which writes the
 * URL to the user's profile first and to the stored passkey second.
 */
import { Image } from 'expo-image';
import { StyleSheet, View } from 'react-native';
import ReloadIcon from 'react-native-heroicons/outline/ArrowPathIcon';
import CameraIcon from 'react-native-heroicons/outline/CameraIcon';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUpdateUser } from '@/api/users/userProfile';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { fadeIn } from '@/components/images/fadeIn';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { PersonCircleFillIcon } from '@/components/onboarding/icons';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { StepView } from '@/components/onboarding/StepView';
import { useFinishStep } from '@/components/onboarding/useFinishStep';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePickPfp } from '@/components/users/usePickPfp';
import { refreshStoredPasskey } from '@/cryptography/passkeys';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';

/**
 * Shared by the placeholder icon and the picture, so the layout keeps its size when one replaces
 * the other. Half of it, 65, is the corner radius that makes the picture a circle.
 */
const diameter = 130;

const Picture = ({ pfp }: { pfp: string | undefined }) => {
  const { colors, atoms } = useTheme();
  return pfp ? (
    <Image
      source={{ uri: pfp, headers: imageRequestHeaders }}
      accessibilityLabel="Your profile picture"
      contentFit="cover"
      transition={fadeIn}
      style={[styles.picture, atoms.border, { backgroundColor: colors.bgMuted }]}
    />
  ) : (
    <PersonCircleFillIcon size={diameter} color={colors.textFaint} />
  );
};

const OnboardingProfilePictureScreenContent = ({
  route: { params },
}: ScreenProps<'OnboardingProfilePicture'>) => {
  // In a preview Continue stays disabled even with a picture, so the screen can be looked at
  // without saving anything or completing the step.
  const isPreview = params.adminForceNavigate ?? false;
  useOnboardingScreen({ title: 'Set profile picture', noBackWarning: isPreview });
  const { trackEvent } = useAnalytics();
  const updateUser = useUpdateUser();
  const { keyStore } = useVellomireCryptographyKeyStore();
  const { address } = useWallet();
  const { pfp, pick, isUploading } = usePickPfp('onboarding-user-avatar');
  const { finish, isBusy } = useFinishStep({
    routeName: 'OnboardingProfilePicture',
    step: 'upload_avatar',
    failure: 'There was a problem setting up your profile',
  });
  // Only saving is passed on to the header hook. An upload in progress shows on the Add or Update
  // button instead.
  useSyncHeaderDisableCancel(isBusy);

  // The steps run in sequence and stop at the first rejection. Continue is disabled without a
  // picture, so pfp is set whenever this runs.
  const save = async () => {
    await updateUser({ pfp });
    // Comes after the profile update, so a rejected update leaves the passkey untouched. If this
    // call rejects, the profile already has the new picture, and running save again repeats the
    // update with the same URL.
    await refreshStoredPasskey({ keyStore, address, changes: { pfpUrl: pfp } });
    // Last, so that an attempt that failed halfway isn't counted as completed.
    trackEvent(AmpEvent.OnboardingCompletedV2);
  };

  return (
    <StepPage>
      <StepView>
        <Picture pfp={pfp} />
        <ButtonV2
          title={pfp ? 'Update' : 'Add'}
          Icon={pfp ? ReloadIcon : CameraIcon}
          variant="tertiary"
          height="sm"
          loading={isUploading}
          onPress={pick}
        />
      </StepView>
      <View style={pageStyles.bottom}>
        {!pfp && (
          <Text2 color="muted" align="center">
            Add a picture to continue.
          </Text2>
        )}
        <ButtonV2
          title="Continue"
          disabled={isPreview || !pfp}
          loading={isBusy}
          onPress={() => finish(save)}
        />
      </View>
    </StepPage>
  );
};

export const OnboardingProfilePictureScreen = buildScreen(
  { name: 'OnboardingProfilePicture', insetBottom: true },
  OnboardingProfilePictureScreenContent,
);

const styles = StyleSheet.create({
  picture: { width: diameter, height: diameter, borderRadius: diameter / 2 },
});
