/*
 * Polls one sign-in request by its token and shows it in a modal prompt that occupies the global
 * prompt slot. The outer component makes a host object, shared with the request's view, that can
 * tell whether a token is on screen, close the prompt or refuse a request. The inner component
 * moves the slot on to the current request when its own has gone, or closes it if there is none.
 * Whenever a token leaves the slot, it is refused if it is still in the unanswered set.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet } from 'react-native';
import {
  useGetRemoteSiwvRequest,
  useRemoteSiwvRequestQuery,
  useUpdateRemoteSiwvRequest,
} from '@/api/connectedApps/remoteSignIns';
import { ModalPrompt } from '@/components/prompts/ModalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { logInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { remoteSiwvRequestPrompt } from '@/storage/promptKeys';
import { useLatest } from '@/utilities/hooks';
import { RemoteSiwvRequest, type RequestHost } from './RemoteSiwvRequest';

const pollInterval = 500;

const MaybeRemoteSiwvRequest = ({ token, host }: { token: string; host: RequestHost }) => {
  const { data, error } = useRemoteSiwvRequestQuery({ token }, { refetchInterval: pollInterval });
  const getRequest = useGetRemoteSiwvRequest();
  const { showGlobalPrompt } = useGlobalPrompts();
  const request = data?.result.request;
  // Stays false until a response has arrived, so the first load isn't mistaken for a request that
  // has gone.
  const isGone = !!data && !request;
  // Once there is data, a failed poll is ignored and the next one tries again.
  const loadError = data ? null : error;

  // A failed lookup counts as finding no other request. The slot may have changed during the
  // await, hence the check before replacing its token; `close` makes the same check itself.
  const moveToCurrent = useEffectEvent(async () => {
    const current = (await getRequest().catch(() => undefined))?.result.request?.token;
    if (!current || current === token) host.close(token);
    else if (host.isShowing(token))
      showGlobalPrompt({
        key: remoteSiwvRequestPrompt,
        globalPromptData: { remoteSiwvRequest: { token: current } },
      });
  });
  useEffect(() => {
    if (isGone) void moveToCurrent();
  }, [isGone]);

  const giveUp = useEffectEvent((failure: unknown) => {
    trackError(failure);
    host.close(token);
  });
  useEffect(() => {
    if (loadError) giveUp(loadError);
  }, [loadError]);

  return request ? (
    <RemoteSiwvRequest request={request} host={host} />
  ) : (
    <LoadingIndicator style={styles.loading} />
  );
};

/** Asks whether to sign in to a site or mini app that is open on another device. */
export const RemoteSiwvRequestPrompt = () => {
  const { activePromptKey, globalData, hideGlobalPrompt } = useGlobalPrompts();
  const updateRequest = useUpdateRemoteSiwvRequest();
  const token = globalData.remoteSiwvRequest?.token;
  const isActive = activePromptKey === remoteSiwvRequestPrompt;
  const shownToken = isActive ? token : undefined;
  // Lets the host, which is created once, read the values of the latest render.
  const latest = useLatest({ shownToken, hideGlobalPrompt, updateRequest });

  const [host] = useState((): RequestHost => {
    const unanswered = new Set<string>();
    const isShowing = (candidate: string) => latest.current.shownToken === candidate;
    return {
      unanswered,
      isShowing,
      close: closed => {
        if (isShowing(closed)) latest.current.hideGlobalPrompt();
      },
      refuse: refused => {
        // `delete` returns false for a token that isn't in the set, so a second refusal sends
        // nothing.
        if (!unanswered.delete(refused)) return;
        logInDevOnly('Rejected SIWV request');
        latest.current.updateRequest({ token: refused, error: 'rejected' }).catch(trackError);
      },
    };
  });

  // Tied to the prompt slot rather than to the sheet's content, which also unmounts when a sheet that was closing
  // opens again for a new request.
  useEffect(() => {
    // The cleanup keeps the token of its own run: going from A to B refuses A, and hiding the
    // prompt then refuses B.
    if (shownToken) return () => host.refuse(shownToken);
  }, [shownToken, host]);

  return (
    <ModalPrompt
      name="remoteSiwvRequest"
      storageKey={remoteSiwvRequestPrompt}
      height="60%"
      enableDynamicSizing
      shouldPresent={() => isActive}
      onCloseCallback={hideGlobalPrompt}
    >
      <BottomSheetContentContainer>
        {token && <MaybeRemoteSiwvRequest key={token} token={token} host={host} />}
      </BottomSheetContentContainer>
    </ModalPrompt>
  );
};

const styles = StyleSheet.create({ loading: { height: 260 } });
