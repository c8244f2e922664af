/*
 * Shows a loading screen while it looks up the user named by a link, then moves on to the
 * conversation or the inbox. Navigation waits until the lookup has settled and the screen has been
 * focused for a second.
 */
import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useNonSuspenseUserByZun } from '@/api/users/users';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';

/** Turns a link to write to somebody into that conversation, or the inbox if they can't be found. */
const DirectQuibsIntent = ({
  route: {
    params: { targetZun, intentText },
  },
}: ScreenProps<'DirectQuibsIntent'>) => {
  const viewer = useCurrentUser_UNSAFE();
  const { data, isPending } = useNonSuspenseUserByZun({ zun: targetZun });
  // A failed lookup without data also leaves this undefined, and so ends in the inbox like an
  // unknown user.
  const counterParty = data?.result.user;
  const navigateAfterWork = useNavigateAfterWork();
  const isFocused = useIsFocused();

  // An effect event sees the latest user and viewer when the timer fires, without making them
  // dependencies that would restart it.
  const proceed = useEffectEvent(() =>
    navigateAfterWork(({ navigate, replace }) => {
      // The inbox is the root of this stack: replacing would show it twice.
      if (!counterParty || counterParty.zun === viewer.zun) return navigate('PlaintextDirectQuibs');
      const conversationId = buildNonGroupConversationId({ participantZuns: [counterParty.zun, viewer.zun] });
      // Replacing drops this loading screen from the stack, so going back doesn't land on it and
      // start over.
      replace('PlaintextDirectQuibsConversation', { conversationId, counterParty, create: true, intentText });
    }),
  );
  useEffect(() => {
    if (!isFocused || isPending) return;
    // Losing focus within the second clears the timer, and regaining it starts a full second
    // again.
    const timer = setTimeout(() => proceed(), 1000);
    return () => clearTimeout(timer);
  }, [isFocused, isPending]);

  return <FullScreenLoadingIndicator debugName="DirectQuibsIntent" />;
};

export const DirectQuibsIntentScreen = buildScreen(
  { name: 'DirectQuibsIntent', avoidKeyboard: true, insetTop: true },
  DirectQuibsIntent,
);
