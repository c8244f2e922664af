/*
 * Connects a preview to the publishing routine and turns its outcome into what the user sees. An
 * attempt waits for uploads, then checks that the screen is still in front and blocks leaving
 * while quibs are created. Success discards the draft and opens the new quib; a failure shows a
 * toast and can be tried again. Leaving in time ends the attempt silently.
 */
import { useNavigation, usePreventRemove } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useDiscardDraftQuib } from '@/api/composer/drafts';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Text2 } from '@/components/text/Text2';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useToast } from '@/components/toasts/useToast';
import { ImageUploadError, NewQuibError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigate, useUnmediatedNavigation } from '@/routing/useNavigationMethods';
import { publishThread } from './publishThread';
import { type Preview, usePublishSteps } from './usePublishSteps';

/**
 * Keyed by the failing outcome kinds, so the outcome picks both the message and the error class
 * that is tracked.
 */
const failures = {
  uploadFailed: { message: 'There was a problem uploading images for your quib', Failure: ImageUploadError },
  createFailed: { message: 'There was a problem creating your quib', Failure: NewQuibError },
};

/**
 * Handed to the guard as its reaction to a blocked attempt to leave: nothing happens.
 */
const stay = () => {};

/** Opens the thread in an effect, so that the guard against leaving has been lifted by then. */
const useOpenPublished = (published: QuibRecord | undefined) => {
  const rootToast = useRootToast();
  const navigate = useNavigate();
  const navigation = useUnmediatedNavigation();
  // An effect event, so that the effect below depends on the published quib alone. Changing
  // navigation functions can't open the quib a second time.
  const open = useEffectEvent(({ hash: quibHash, author }: QuibRecord) => {
    rootToast.show(
      <Text2 size="sm" weight="medium">
        Quib created successfully.{' '}
        <Text2 size="sm" weight="semibold" color="primary">
          View
        </Text2>
      </Text2>,
      {
        type: 'generic',
        duration: 3000,
        placement: 'bottom',
        data: { onClick: () => navigate('Quib', { quibHash, username: author.username }) },
      },
    );
    // Goes back to the drawer first, so the quib opens in the active tab and not on top of the
    // composer's screens.
    navigation.navigate('Drawer');
    navigation.pushOrNavigateInActiveTab('Quib', { quibHash });
  });
  useEffect(() => {
    if (published) open(published);
  }, [published]);
};

/** Publishes the previewed thread, at most once. Leaving ends an attempt until its first quib is sent. */
export const usePublish = (preview: Preview) => {
  const navigation = useNavigation();
  const toast = useToast();
  const bindSteps = usePublishSteps(preview);
  const discardDraft = useDiscardDraftQuib();
  const [isCreating, setIsCreating] = useState(false);
  const [published, setPublished] = useState<QuibRecord>();
  usePreventRemove(isCreating, stay);
  useOpenPublished(published);

  // Asked once uploads are done and before anything is deleted or created. The same reading of
  // focus sets the guard and answers the question, so creation never goes ahead without the guard
  // being requested.
  const mayCreate = () => {
    const isOnScreen = navigation.isFocused();
    setIsCreating(isOnScreen);
    return isOnScreen;
  };

  const attempt = async () => {
    const outcome = await publishThread(preview.queuedQuibs, preview.parentQuibHash, bindSteps(mayCreate));
    // Lifted for every outcome, before the published quib is set; otherwise a failed attempt would
    // leave the user locked in.
    setIsCreating(false);
    if (outcome.kind === 'published') {
      // Not awaited, and a failure is just tracked: the thread is already out, so a draft that
      // can't be discarded must not look like a failed publish.
      if (preview.activeDraftId) discardDraft({ draftId: preview.activeDraftId }).catch(trackError);
      setPublished(outcome.first);
    } else if (outcome.kind !== 'left') {
      const { message, Failure } = failures[outcome.kind];
      trackError(new Failure({ error: outcome.error }));
      toast.show(message, { type: 'danger', placement: 'top' });
    }
    return outcome.kind;
  };
  // Stays busy after a success, which keeps the buttons disabled until the screen is gone and
  // stops a second publish. After "left" or a failure it is free again.
  const { run, isBusy } = useAsyncAction(attempt, { staysBusyIf: kind => kind === 'published' });
  return { publish: run, isPublishing: isBusy };
};
