import { type ReactNode, useEffect, useEffectEvent } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { DroppedDirectQuibNotices } from '@/components/directQuibs/DroppedDirectQuibNotices';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { deferModule, useDeferredModule } from '@/utilities/deferModule';
import { useWasEverTrue } from '@/utilities/hooks';
import { LocationChangePrompt } from './LocationChangePrompt';

export const deferredPrompts = deferModule(() => import('./globalPrompts'));

/** Mounts a prompt when it is first opened, and keeps it mounted so that it can animate out. */
const MountWhenOpened = ({ isOpen, render }: { isOpen: boolean; render: () => ReactNode }) =>
  useWasEverTrue(isOpen) && render();

const SlotPrompts = () => {
  const { activePromptKey, hideGlobalPrompt } = useGlobalPrompts();
  const showFailure = useFailureToast();
  const { module, error } = useDeferredModule(deferredPrompts);

  // Freeing the slot unmounts this component, so the next prompt tries the download again.
  const giveUp = useEffectEvent(() => {
    showFailure(error);
    hideGlobalPrompt();
  });
  useEffect(() => {
    if (error) giveUp();
  }, [error]);

  return Object.entries(module?.globalPrompts ?? {}).map(([key, render]) => (
    <MountWhenOpened key={key} isOpen={key === activePromptKey} render={render} />
  ));
};

/** The prompts that any part of the signed-in app may open. */
export const Prompts = () => {
  const { activePromptKey } = useGlobalPrompts();
  const isInUse = !!activePromptKey;
  const hasPrompts = useWasEverTrue(isInUse) && (isInUse || !!deferredPrompts.loaded);
  if (!useIsSignedIn()) return null;
  return (
    <>
      {hasPrompts && <SlotPrompts />}
      <LocationChangePrompt />
      <DroppedDirectQuibNotices />
    </>
  );
};
