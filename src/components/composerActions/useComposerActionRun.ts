/*
 * Posts a draft to a composer action when the component mounts and turns the answer into what to
 * show. A message becomes a toast and leaves the outcome empty, a form gives `formUrl`, and a
 * failure gives `error`.
 */
import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getFirstApiErrorBody } from '@/api/client/apiErrors';
import { usePostComposerAction } from '@/api/composer/composerActions';
import type { ComposerActionDraft } from '@/api/records/ComposerAction';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useIsMounted, useOnMount } from '@/utilities/hooks';
import { hostnameOf } from '@/utilities/hostOf';

/**
 * Only an error whose reason marks it as the action's own has its message shown; other errors, and
 * an empty message, give the general text.
 */
const errorTextOf = (error: unknown) => {
  const body = getFirstApiErrorBody(error);
  return (body?.reason === 'frame_application_error' && body.message) || 'Something went wrong.';
};

/** Posts the draft to the action, once per mount. */
export const useComposerActionRun = (url: string, quib: ComposerActionDraft) => {
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const postComposerAction = usePostComposerAction();
  const [outcome, setOutcome] = useState<{ formUrl?: string; error?: string }>({});
  // React's Strict Mode runs mount effects twice in development; the ref keeps its value between
  // the two, so the draft is not posted again.
  const hasStarted = useRef(false);
  const isMounted = useIsMounted();

  const run = async () => {
    trackEvent(SharedAmpEvent.ClickComposerAction, { actionUrl: url, domain: hostnameOf(url) });
    const { response } = await postComposerAction({ postUrl: url, quib });
    // On another screen, a stranger's text would pass for the app's own.
    if (!isMounted()) return;
    if (response.type === 'message') {
      toast.hideAll();
      toast.show(response.message, { duration: 5000, placement: 'bottom' });
    } else if (response.type === 'form') {
      Keyboard.dismiss();
      trackEvent(SharedAmpEvent.ViewComposerActionForm, { domain: hostnameOf(response.url) });
      setOutcome({ formUrl: response.url });
    }
  };

  useOnMount(() => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    // Also takes whatever `run` throws while it handles the answer, so no rejection is left
    // unhandled.
    run().catch(error => setOutcome({ error: errorTextOf(error) }));
  });

  return outcome;
};
