/*
 * Supplies the messages that pairing shows when it can't go on, along with their shared wording.
 * The failure and missing-channel variants both wrap the one centred notice and pass it their own
 * text. Buttons given as children land below the text.
 */
import type { PropsWithChildren } from 'react';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { StepPage } from '@/components/onboarding/StepPage';
import { StepView } from '@/components/onboarding/StepView';
import { Text2 } from '@/components/text/Text2';

/** A centred text, above the buttons that are its children. */
export const PairingNotice = ({
  title,
  text,
  children,
}: PropsWithChildren<{ title?: string; text: string }>) => (
  <StepPage>
    <StepView>
      {title && (
        <Text2 size="xl" weight="bold" align="center" accessibilityRole="header">
          {title}
        </Text2>
      )}
      <Text2 align="center" accessibilityLiveRegion="polite">
        {text}
      </Text2>
    </StepView>
    {children}
  </StepPage>
);

/**
 * Retry comes before any extra children. The result of onRetry is discarded, so the callback has
 * to deal with its own errors.
 */
export const PairingFailure = ({
  text,
  onRetry,
  children,
}: PropsWithChildren<{ text: string; onRetry: () => unknown }>) => (
  <PairingNotice text={text}>
    <ButtonV2 title="Retry" onPress={() => void onRetry()} />
    {children}
  </PairingNotice>
);

/**
 * The text is a braced string because \n in a plain JSX attribute would be shown as a backslash
 * and an n, not as a line break.
 */
export const MissingChannelNotice = ({ children }: PropsWithChildren) => (
  <PairingNotice text={"We couldn't synchronize the devices.\nPlease try scanning again."}>
    {children}
  </PairingNotice>
);

/** The first versions of the app stored only the key that comes from the phrase. */
export const missingPhrase =
  'This device has only your account’s private key, and this needs the recovery phrase. If you wrote the phrase down, you can sign in with it on any device.';

/**
 * Goes with a Retry button, once an attempt has ended in failure.
 */
export const syncFailure = 'We were unable to sync your devices';
/**
 * Shown while attempts are still going on, so it promises more tries and comes without a button.
 */
export const connectionTrouble = 'We can’t reach Vellomire. We’ll keep trying.';
