import { useIsSignedIn } from '@/account/signedIn';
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
      <LocationChangePrompt />
    </>
  );
