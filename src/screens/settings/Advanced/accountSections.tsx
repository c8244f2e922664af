/*
 * Provides the advanced settings that concern the account itself: recovery address, sign-in
 * protection, developer mode and deletion. The recovery section records an event and opens another
 * screen, and developer mode passes its state straight to a switch. Protection and deletion run
 * requests through useAsyncAction, whose busy flag drives the control and whose error handler
 * reports failures in a toast.
 */
import { useState } from 'react';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent, SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useRequestAccountDelete, useSetupAdvancedProtection } from '@/api/settings/account';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import type { GlyphProps } from '@/components/glyphs/glyphSets';
import { Octicons } from '@/components/glyphs/glyphSets';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { ConfirmActionBottomSheet } from '@/components/sheets/ConfirmActionBottomSheet';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { Text2 } from '@/components/text/Text2';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { usePush } from '@/routing/useNavigationMethods';
import { useUserAppContext } from '@/state/UserAppContext';
import { useDevMode } from '@/state/useDevMode';
import { AdvancedSection } from './AdvancedSection';

export const ChangeRecoveryAddressSection = () => {
  const { trackEvent } = useAnalytics();
  const push = usePush();
  // The click is recorded before navigating, so it counts even if the user changes nothing on the
  // next screen.
  const change = () => {
    trackEvent(MobileAmpEvent.ClickChangeRecoveryAddress);
    push('EditRecoveryAddress');
  };
  return (
    <AdvancedSection
      title="Change recovery address"
      text="Your recovery address allows you to recover your Vellomire account in the event you lose your recovery phrase. By default, Brimlark manages this for users that sign up with Brimlark."
    >
      <ButtonV2 title="Change recovery address" variant="secondary" onPress={change} />
    </AdvancedSection>
  );
};

const LockIcon = (props: GlyphProps) => <Octicons name="lock" {...props} />;

/**
 * Turning protection on goes through a confirmation sheet, while turning it off starts the request
 * at once. Both paths end in the same action, called with the value wanted.
 */
export const AdvancedProtectionModeSection = () => {
  const { emailLoginDisabled } = useUserAppContext();
  const { signMessage } = useWallet();
  const { trackEvent } = useAnalytics();
  const setupAdvancedProtection = useSetupAdvancedProtection();
  // Remembers the requested value so the switch can show it while the request runs. With
  // emailLoginDisabled false, confirming sets this to true and the switch reads true while busy.
  // If the request fails, the switch reads emailLoginDisabled again and returns to false.
  const [wanted, setWanted] = useState(false);
  const { run, isBusy } = useAsyncAction(
    async (enabled: boolean) => {
      // Sent ahead of the request, so attempts that fail are recorded as well.
      trackEvent(
        enabled ? SharedAmpEvent.EnableAdvancedProtection : SharedAmpEvent.DisableAdvancedProtection,
      );
      // Has to be set before the await. Otherwise the busy switch would show the value left from
      // the previous attempt, or false on the first one.
      setWanted(enabled);
      // The wallet's signMessage is handed over along with the new value, so the request can ask
      // for a signature.
      await setupAdvancedProtection({ enabled, signMessage });
    },
    { onError: useFailureToast() },
  );
  // Lets the switch handler open the sheet, which is rendered inside the section.
  const confirmation = useBottomSheetModalRef();
  return (
    <AdvancedSection
      title="Advanced Protection"
      text="Web login requires a signature from mobile. Email-only login will no longer work."
      toggle={{
        value: isBusy ? wanted : emailLoginDisabled,
        disabled: isBusy,
        // Opening the sheet changes no state here, so the switch keeps showing the current value,
        // and dismissing the sheet leaves the setting alone.
        onChange: isOn => (isOn ? confirmation.current?.present() : run(false)),
      }}
    >
      <BottomSheetModal name="confirmBanUserFromChannel" ref={confirmation}>
        <ConfirmActionBottomSheet
          onConfirm={() => run(true)}
          Icon={LockIcon}
          title="Advanced Protection"
          Body="Turn on advanced protection mode. You can disable this at any time."
          destructive
          hideAreYouSure
        />
      </BottomSheetModal>
    </AdvancedSection>
  );
};

export const DeveloperModeSection = () => {
  const { devMode, setDevMode } = useDevMode();
  return (
    <AdvancedSection
      title="Developer mode"
      text="Expose developer related features in Brimlark."
      toggle={{ value: devMode, onChange: setDevMode }}
    />
  );
};

/**
 * Pressing the button sends a request and nothing more; the text tells the user that the deletion
 * still has to be confirmed from an email. The button shows its loading state while the request is
 * under way.
 */
export const DeleteAccountSection = () => {
  const requestAccountDelete = useRequestAccountDelete();
  const toast = useToast();
  const { run, isBusy } = useAsyncAction(
    async () => {
      // A rejection here skips the success toast and goes to onError.
      await requestAccountDelete();
      toast.show('Account deletion request made', { placement: 'top' });
    },
    {
      // Tracks the error itself and then shows a fixed message, so the user doesn't see the
      // underlying error text.
      onError: error => {
        trackError(error);
        toast.show('Failed to request account deletion', { type: 'danger', placement: 'top' });
      },
    },
  );
  return (
    <AdvancedSection
      isLast
      title="Delete your Brimlark account"
      text="After clicking, you'll need to confirm this action by clicking the link sent to your email."
    >
      <Text2 weight="bold">Deletions are permanent—proceed with caution.</Text2>
      <ButtonV2 title="Delete account" variant="destructive" loading={isBusy} onPress={() => run()} />
    </AdvancedSection>
  );
};
