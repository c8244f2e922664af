/*
 * Prints an account identifier and the error's id on two lines that can be selected and copied.
 */
import { useCurrentUser, useIsSignedIn } from '@/account/signedIn';
import { useWallet } from '@/account/Wallet';
import { Text2 } from '@/components/text/Text2';

/** Identifies the user and the error for support. */
export const ErrorDebuggingExtras = ({ errorTrackingId }: { errorTrackingId: string }) => {
  const isSignedIn = useIsSignedIn();
  const user = useCurrentUser();
  const { address = '0x0' } = useWallet();
  // The wallet address stands in until a signed-in user is available, and `0x0` when there is no
  // address.
  const lines = [isSignedIn && user ? user.zun : address, errorTrackingId];
  return (
    <Text2 size="xs" color="faint" align="center" selectable>
      {lines.join('\n')}
    </Text2>
  );
};
