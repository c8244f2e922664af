/*
 * Prompts a signed-in user about a sign-in request that is waiting for an answer. The watcher
 * learns of one in three ways: a fetch shortly after mounting, the same fetch when the app returns
 * to the foreground, and a stream message that carries the token itself. All three end in the same
 * global prompt. The watcher renders nothing and exists only while the user is signed in, so
 * signing out runs its cleanup.
 */
import { type PropsWithChildren, useEffect, useEffectEvent } from 'react';
import { AppState } from 'react-native';
import { useIsSignedIn } from '@/account/signedIn';
import { isOpenRequest, useGetRemoteSiwvRequest } from '@/api/connectedApps/remoteSignIns';
import { logInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { remoteSiwvRequestPrompt } from '@/storage/promptKeys';
import { useGlobalPrompts } from './GlobalPrompts';
import { useWebSockets } from './stream/WebSocketsProvider';

const firstCheckDelay = 125;

const Watcher = () => {
  const getRequest = useGetRemoteSiwvRequest();
  const { showGlobalPrompt } = useGlobalPrompts();
  const { registerOnMessageCallback } = useWebSockets();

  // An effect event sees the functions of the latest render without being a dependency, so the
  // effect below doesn't restart and check again whenever they change.
  const show = useEffectEvent((token: string) =>
    showGlobalPrompt({ key: remoteSiwvRequestPrompt, globalPromptData: { remoteSiwvRequest: { token } } }),
  );
  const findCurrent = useEffectEvent(async () => (await getRequest()).result.request);

  useEffect(() => {
    // A response or a stream callback can outlive the session.
    let isWatching = true;
    // Neither caller awaits this, so a failed fetch has to be caught here.
    const check = async () => {
      const request = await findCurrent().catch(trackError);
      // Tested after the await, because the cleanup may have run in the meantime.
      if (!isWatching || !request || !isOpenRequest(request)) return;
      logInDevOnly('Found current SIWV request, opening');
      show(request.token);
    };

    logInDevOnly('Checking for current SIWV request');
    const timer = setTimeout(check, firstCheckDelay);

    let lastState = AppState.currentState;
    const subscription = AppState.addEventListener('change', state => {
      if (state === 'active' && (lastState === 'inactive' || lastState === 'background')) void check();
      lastState = state;
    });

    registerOnMessageCallback({
      messageType: 'remote-siwv-request',
      cbReferenceId: 'RemoteSiwvRequestProvider',
      cb: ({ message }) => {
        logInDevOnly('RemoteSiwvRequestProvider: received message');
        const token = (message.payload as { token?: unknown } | undefined)?.token;
        // The payload is unchecked data, so only a non-empty string counts as a token. This path
        // shows the prompt without fetching the request first.
        if (isWatching && token && typeof token === 'string') show(token);
      },
    });

    return () => {
      isWatching = false;
      clearTimeout(timer);
      subscription.remove();
    };
  }, [registerOnMessageCallback]);

  return null;
};

/** Opens the remote sign-in prompt whenever the account has an open request. */
export const RemoteSiwvRequestProvider = ({ children }: PropsWithChildren) => (
  <>
    {children}
    {useIsSignedIn() && <Watcher />}
  </>
);
