import { requestPermissionsAsync } from 'expo-contacts';
import { MobileAmpEvent } from '@/analytics/events';
import { useMarkNudgedForContacts } from '@/api/onboarding/signUpSteps';
import { ContactsNudge } from '@/components/onboarding/illustrations';
import { Nudge } from '@/components/onboarding/Nudge';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { useTheme } from '@/components/theme/ThemeProvider';
import { openAddress } from '@/platform/openAddress';
import { contactsHelpUrl } from '@/settings';

const events = {
  skipped: MobileAmpEvent.SkippedContactsOnOnboarding,
  granted: MobileAmpEvent.EnabledContactsOnOnboarding,
  refused: MobileAmpEvent.DisabledContactsOnOnboarding,
};

const Note = () => {
  const { atoms } = useTheme();
  return (
    <Text2 size="sm" color="muted" align="center">
      Contacts are stored securely.{' '}
      <TextWithPress style={atoms.colorLink} onPress={() => openAddress(contactsHelpUrl)}>
        Learn more
      </TextWithPress>
      .
    </Text2>
  );
};

const OnboardingContactsNudgeScreenContent = () => (
  <Nudge
    routeName="OnboardingContactsNudge"
    title="Contacts"
    step="contacts_nudge"
    illustration={<ContactsNudge />}
    heading="Connect with your friends"
    text="Find people you know and get more followers by syncing your contacts."
    note={<Note />}
    accept="Sync contacts"
    request={requestPermissionsAsync}
    markNudged={useMarkNudgedForContacts()}
    events={events}
  />
);

export const OnboardingContactsNudge = buildScreen(
  { name: 'OnboardingContactsNudge', avoidKeyboard: true, insetBottom: true },
  OnboardingContactsNudgeScreenContent,
);
