/*
 * Signs this phone in with the phrase of a device whose code it scans. The first screen only
 * explains how to get to that code. The two initiate screens share one component, which reads the
 * channel id from the route params and joins the channel. From then on useSignInByPairing holds
 * the state, and the components here choose between a waiting page, a question and a failure page.
 */
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { usePop } from '@/routing/useNavigationMethods';
import { resolveUsername } from '@/utilities/userNames';
import { Instructions, ScanInstruction } from '../Instructions';
import { connectionTrouble, MissingChannelNotice, PairingFailure, PairingNotice } from '../PairingNotice';
import { type Question, useSignInByPairing } from './useSignInByPairing';

const SignInWithDesktop = () => {
  useOnboardingScreen({ title: 'Log in with desktop', noBackWarning: true });
  return (
    <Instructions
      steps={{
        open: 'Open Brimlark on your desktop',
        settings: (
          <Text2>
            Click on <Text2 weight="bold">Settings</Text2> <Ionicons name="settings-outline" /> in the top
            left
          </Text2>
        ),
        add: (
          <Text2>
            On the <Text2 weight="bold">My Devices</Text2> tab, click{' '}
            <Text2 weight="bold">Add mobile device</Text2>
          </Text2>
        ),
        scan: <ScanInstruction device="desktop" />,
      }}
    />
  );
};

const titleOf = ({ user }: Question) =>
  user ? `Sign in as ${resolveUsername(user)}?` : 'Continue the sign-up of the other device?';

const sharedAccountNotice = 'Whoever gave you the code can use this account too. Go on only if it’s yours.';

/**
 * Mounting this starts the pairing. With hasScanned true, the hook asks for consent before it
 * signs in, so the question below has to be drawn or the sign-in would wait without end.
 */
const Connecting = ({ channelId }: { channelId: string }) => {
  const { isReachable, failure, question, retry } = useSignInByPairing({ channelId, hasScanned: true });
  const pop = usePop();
  const cancel = <ButtonV2 title="Cancel" variant="tertiary" onPress={() => pop()} />;
  // Retry runs the hook's action again. That clears the failure first, so this page gives way to
  // the waiting page or, if the phrase is already held, to a new question.
  if (failure)
    return (
      <PairingFailure text={failure} onRetry={retry}>
        {cancel}
      </PairingFailure>
    );
  // Pressing "Sign in" resolves the promise that the hook waits for. The hook then clears the
  // question, and the waiting page below returns until the sign-in has ended.
  if (question) {
    return (
      <PairingNotice title={titleOf(question)} text={sharedAccountNotice}>
        <GuardedButton title="Sign in" onPress={question.agree} />
        {cancel}
      </PairingNotice>
    );
  }
  return (
    <StepPage>
      <FullScreenLoadingIndicator message={isReachable ? 'Connecting to device...' : connectionTrouble} />
      {cancel}
    </StepPage>
  );
};

/** Joins the channel of a code that this phone has scanned. Without a header, its buttons are the only way back. */
const Initiate = ({ route: { params } }: { route: { params: { channelId?: string } } }) => {
  const pop = usePop();
  // The key remounts Connecting when the id changes. The hook starts only on mount, so without the
  // key a second code would be ignored, and the state of the first channel would stay. An absent
  // or empty id gets the notice instead.
  return params.channelId ? (
    <Connecting key={params.channelId} channelId={params.channelId} />
  ) : (
    <MissingChannelNotice>
      <ButtonV2 title="Go back" onPress={() => pop()} />
    </MissingChannelNotice>
  );
};

export const OnboardingSignInWithDesktopScreen = buildScreen(
  { name: 'OnboardingSignInWithDesktop' },
  SignInWithDesktop,
);

export const OnboardingSignInWithDesktopInitiateScreen = buildScreen(
  { name: 'OnboardingSignInWithDesktopInitiate', insetTop: true, insetBottom: true },
  Initiate,
);

export const OnboardingSignInWithWalletInitiateScreen = buildScreen(
  { name: 'OnboardingSignInWithWalletInitiate', insetTop: true, insetBottom: true },
  Initiate,
);
