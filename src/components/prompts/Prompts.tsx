import { useIsSignedIn } from '@/account/signedIn';
import { QuibActionsIntroductionPrompt } from '@/components/quibs/prompts/QuibActionsIntroductionPrompt';
import { QuoteQuibPrompt } from '@/components/quibs/prompts/QuoteQuibPrompt';
import { ShareQuibPrompt } from '@/components/quibs/prompts/ShareQuibPrompt';
import { EnablePushNotificationsPrompt } from './EnablePushNotificationsPrompt';
import { LocationChangePrompt } from './LocationChangePrompt';
import { RelaunchBrimlarkPrompt } from './RelaunchBrimlarkPrompt';
import { SyncContactsPrompt } from './SyncContactsPrompt';

/** The prompts that any part of the signed-in app may open. */
export const Prompts = () =>
  useIsSignedIn() && (
    <>
      <RelaunchBrimlarkPrompt />
      <EnablePushNotificationsPrompt />
      <SyncContactsPrompt />
      <QuibActionsIntroductionPrompt />
      <ShareQuibPrompt />
      <QuoteQuibPrompt />
      <LocationChangePrompt />
    </>
  );
